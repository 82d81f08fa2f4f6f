import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { LiveMessageProcessorService } from '../../../platform/live/live-message-processor.service';
import type { LiveStatistics } from '../../../platform/live/live-records';
import { LiveResultsTopComponent } from './live-results-top.component';

it.each<{ name: string; sport: string; phase: string; home: LiveStatistics; shown: string[] }>([
  {
    name: 'the first half once it is over',
    sport: 'S',
    phase: 'PAUSE',
    home: { CURRENT_SCORE: 2, FIRST_HALF: 1 },
    shown: ['2'],
  },
  {
    name: 'both scores in the second half',
    sport: 'S',
    phase: 'SECOND_HALF',
    home: { CURRENT_SCORE: 2, FIRST_HALF: 1 },
    shown: ['2', '1'],
  },
  {
    name: 'nothing for a score that is not known yet',
    sport: 'S',
    phase: 'SECOND_HALF',
    home: { CURRENT_SCORE: -1, FIRST_HALF: -2 },
    shown: ['', ''],
  },
  {
    name: 'the advantage in a game',
    sport: 'T',
    phase: 'FIRST_PERIOD',
    home: { CURRENT_SCORE: 0, GAME_SCORE: 50 },
    shown: ['0', '', 'Ad', ''],
  },
])('shows $name', async ({ sport, phase, home, shown }) => {
  const getLiveResults = () => ({ phase, homeStat: home, awayStat: {} });
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: LiveMessageProcessorService, useValue: { getLiveResults } },
      { provide: ViewTypeService, useValue: { isViewTypeDesktop: () => true } },
    ],
  });
  const fixture = TestBed.createComponent(LiveResultsTopComponent);
  fixture.componentRef.setInput('liveMatch', { matchCode: 1, sport });
  fixture.componentRef.setInput('sport', sport);
  await fixture.whenStable();
  const columns = [...(fixture.nativeElement as HTMLElement).querySelectorAll('span')];
  expect(columns.map(({ textContent }) => textContent.trim())).toEqual(shown);
});
