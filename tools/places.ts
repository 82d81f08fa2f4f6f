import { availableParallelism, totalmem } from 'node:os';

/** The memory that a build, a check or a browser with its sandbox needs. */
const memoryOfOne = 1.5e9;

/** How many such tasks this machine has processors and memory for at the same time. */
export function countPlaces(): number {
  const memory = Math.min(process.constrainedMemory() || Infinity, totalmem());
  return Math.max(1, Math.min(availableParallelism(), Math.floor(memory / memoryOfOne)));
}
