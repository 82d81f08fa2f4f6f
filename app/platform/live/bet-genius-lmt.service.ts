import { Service } from '@angular/core';
import { listOf, settingOf, textOf } from '../base/configuration/settings';
import { pageAddress } from '../base/outside/outside-address';

/** The second provider of match trackers. The client shows his page in a frame. */
@Service()
export class BetGeniusLmtService {
  hasBetGeniusLmt(externalId: number | undefined, sport: string): boolean {
    return (
      !!externalId &&
      !!pageAddress(textOf('betGeniusUrl')) &&
      (!settingOf('betGeniusSports') || listOf('betGeniusSports').includes(sport))
    );
  }

  /** The address of the tracker's page, "" when none is configured. */
  getUrl(externalId: number): string {
    const page = pageAddress(textOf('betGeniusUrl'));
    page?.searchParams.set('match', String(externalId));
    return page?.href ?? '';
  }
}
