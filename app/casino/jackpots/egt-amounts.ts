import { computed, ElementRef, inject, Signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { formatNumber } from '../../platform/base/figures/number-format';
import { EgtJackpotService } from '../../platform/casino/egt-jackpot.service';
import { type EgtLevel, egtLevels } from '../../platform/casino/jackpot-records';
import { CountUp } from './count-up';
import { followJackpots } from './follow-jackpots';

export interface EgtAmount {
  level: EgtLevel;
  icon: string;
  /** The same picture by its name on the desktop. */
  token: string;
  text: string;
}

const levels = egtLevels.toReversed();
const suits = ['pik', 'herc', 'caro', 'tref'];

/** The levels of this jackpot that have an amount, the highest first. Amounts run to each new value. */
export function egtAmounts(): Signal<EgtAmount[]> {
  followJackpots();
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const isSeen = () => isInSight(host);
  const counts = new Map(levels.map((level) => [level, new CountUp(isSeen)]));
  const egtJackpotService = inject(EgtJackpotService);
  egtJackpotService
    .getEgtJackpotDataAsObs()
    .pipe(takeUntilDestroyed())
    .subscribe((amounts) => {
      for (const [level, count] of counts) count.set(amounts[`currentLevel${level}`]);
    });
  return computed(() =>
    levels.flatMap((level, index) => {
      // A jackpot that the provider has stopped must not look as if it could be won.
      const hundredths = egtJackpotService.isEgtJackpotActive() && counts.get(level)?.value();
      return hundredths
        ? [
            {
              level,
              icon: `icon-egt${4 - index}`,
              token: `jackpot-egt-token-${suits[index]}`,
              text: formatNumber(hundredths / 100),
            },
          ]
        : [];
    }),
  );
}

/** On a page below another one, an element has no size. */
function isInSight(element: HTMLElement): boolean {
  if (document.hidden) return false;
  const { left, right, top, bottom } = element.getBoundingClientRect();
  return left < right && right > 0 && left < innerWidth && bottom > 0 && top < innerHeight;
}
