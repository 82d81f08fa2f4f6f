import { Service } from '@angular/core';
import { periodKeys } from './period-keys';

const halves: Record<string, number> = {
  FIRST_HALF: 1,
  PAUSE: 1,
  SECOND_HALF: 2,
  // This phase is the pause before extra time.
  HALF_TIME: 2,
  Q1_Q2_PAUSE: 1,
  Q3_Q4_PAUSE: 3,
};
const periodsBeforeExtraTime = 4;

/** Numbers the parts of a match. */
@Service()
export class PeriodNumberService {
  /** Number of the half, period, set or frame that a phase belongs to; 0 before the match. */
  getPeriodNumberByPhase(phase: string): number {
    if (phase in halves) return halves[phase];
    const [, frame] = /^FRAME(\d+)$/.exec(phase) ?? [];
    if (frame) return Number(frame);
    if (phase === 'EXTRATIME') return periodsBeforeExtraTime + 1;
    return periodKeys.indexOf(phase.replace(/PAUSE$/, 'PERIOD')) + 1;
  }
}
