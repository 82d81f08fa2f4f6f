import { Service } from '@angular/core';
import { GlobalConfig } from '../base/global-config';
import { pageAddress } from '../base/outside-address';

/** The second provider of match trackers. The client shows his page in a frame. */
@Service()
export class BetGeniusLmtService {
  hasBetGeniusLmt(externalId: number | undefined, sport: string): boolean {
    const { betGeniusUrl, betGeniusSports } = GlobalConfig.properties;
    return (
      !!externalId &&
      !!pageAddress(betGeniusUrl ?? '') &&
      (betGeniusSports?.includes(sport) ?? true)
    );
  }

  /** The address of the tracker's page, "" when none is configured. */
  getUrl(externalId: number): string {
    const page = pageAddress(GlobalConfig.properties.betGeniusUrl ?? '');
    page?.searchParams.set('match', String(externalId));
    return page?.href ?? '';
  }
}
