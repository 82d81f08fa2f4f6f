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

  /**
   * Whether the provider answers at all. A frame does not tell: it reports the browser's own error page like
   * any other page.
   */
  async answers(url: string, signal: AbortSignal): Promise<boolean> {
    try {
      // Without the rights of the client's own requests, so nothing of the answer can be read.
      await fetch(url, {
        mode: 'no-cors',
        credentials: 'omit',
        referrerPolicy: 'no-referrer',
        signal,
      });
      return true;
    } catch {
      return false;
    }
  }

  /** The address of the tracker's page, "" when none is configured. */
  getUrl(externalId: number): string {
    const page = pageAddress(GlobalConfig.properties.betGeniusUrl ?? '');
    page?.searchParams.set('match', String(externalId));
    return page?.href ?? '';
  }
}
