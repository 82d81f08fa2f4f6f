import { inject, Service } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { toClockTime } from '../base/figures/local-time';
import { sportOf } from './sports';

const halves = new Set(['FIRST_HALF', 'SECOND_HALF']);

/** Describes in words how far a running match has come. */
@Service()
export class LiveOfferService {
  private readonly translateService = inject(TranslateService);

  /** A translation key, or a text that needs no translation. */
  getMinuteOrKickOffTime(
    phase: string | undefined,
    currentMinute: number | undefined,
    kickOffTime: number,
    sport: string,
  ): string {
    // The feed runs some matches without results.
    if (!phase) return 'global.live';
    // 3x3 basketball shows no minutes.
    if (sport === 'B3') return '';
    if (phase === 'NOT_STARTED') return toClockTime(kickOffTime);
    const minute = currentMinute === undefined ? '' : `${currentMinute}'`;
    if (halves.has(phase) && minute) return minute;
    const key = `match_live_status.${phase}${isNamedBySport(phase, sport) ? `_${sport}` : ''}`;
    // The feed may send a phase that the texts do not name.
    return this.translateService.hasTranslationKey(key) ? key : minute;
  }

  /** Remaining time as "mm:ss" while a sport with a clock is played, otherwise "". */
  calculateRemainingTime(sport: string, phase?: string, remainingPeriodTime?: number): string {
    const isPlaying = phase !== undefined && phase !== 'NOT_STARTED' && !phase.endsWith('PAUSE');
    if (!isPlaying || !sportOf(sport).hasClock || remainingPeriodTime === undefined) return '';
    const seconds = Math.max(0, Math.floor(remainingPeriodTime));
    const twoDigits = (figure: number) => String(figure).padStart(2, '0');
    return `${twoDigits(Math.floor(seconds / 60))}:${twoDigits(seconds % 60)}`;
  }
}

function isNamedBySport(phase: string, sport: string): boolean {
  if (phase === 'PAUSE') return sport === 'S';
  const isPeriod = phase.endsWith('PERIOD');
  return phase.endsWith('PAUSE') || (isPeriod && sportOf(sport).namesPeriods === true);
}
