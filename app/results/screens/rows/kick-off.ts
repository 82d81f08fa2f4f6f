import { toClockTime, toDottedDay } from '../../../platform/base/figures/local-time';

/** "17:00 • 17.10" */
export function toKickOff(kickOffTime: number): string {
  return `${toClockTime(kickOffTime)} • ${toDottedDay(kickOffTime)}`;
}
