#pragma once

/// The process dies at the end of so many flushes to the disk from now on, so in the middle of a save; 0: never.
extern int flushesToLive;
