import { availableParallelism, totalmem } from 'node:os';

/** A build, a check or a browser with its operator. */
const memoryOfOne = 1.5e9;

/** How many of them this machine has processors and memory for at a time. */
export function countPlaces(): number {
  const memory = Math.min(process.constrainedMemory() || Infinity, totalmem());
  return Math.max(1, Math.min(availableParallelism(), Math.floor(memory / memoryOfOne)));
}
