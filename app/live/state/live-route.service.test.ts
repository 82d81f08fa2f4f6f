import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { LiveMultiviewService } from './live-multiview.service';
import { LiveRouteService, LiveOfferRoute } from './live-route.service';
import { LiveSpecialService } from './live-special.service';
import { LiveSportTreeService } from './live-sport-tree.service';
import { LiveUpcomingSportTreeService } from './live-upcoming-sport-tree.service';

describe('Live navigation', () => {
  it.each<{ route: LiveOfferRoute; shown: string[] }>([
    { route: 'OVERVIEW', shown: [] },
    { route: 'FAVORITES', shown: [] },
    { route: 'MULTIVIEW', shown: ['live tree'] },
    { route: 'EVENTVIEW', shown: ['live tree'] },
    { route: 'SPECIAL', shown: ['live tree'] },
    { route: 'UPCOMING', shown: ['upcoming tree', 'time filter'] },
  ])('$route shows $shown beside the page', async ({ route, shown }) => {
    const service = TestBed.inject(LiveRouteService);
    service.publishSelectedRoute('UPCOMING');
    service.publishSelectedRoute(route);

    const liveTree = TestBed.inject(LiveSportTreeService).getShowLiveSportMultiviewTreeAsObs();
    const parts = {
      'live tree': await firstValueFrom(liveTree),
      'upcoming tree': TestBed.inject(LiveUpcomingSportTreeService).getShowUpcomingSportTree(),
      'time filter': await firstValueFrom(service.getShowTimeOfferFilterAsObs()),
    };
    const visible = Object.entries(parts).filter(([, isShown]) => isShown);
    expect(visible.map(([name]) => name)).toEqual(shown);
  });

  it('lists the matches of the multiview from the latest first choice to the earliest', () => {
    TestBed.configureTestingModule({
      providers: [{ provide: LiveSpecialService, useValue: { closeMatch: () => undefined } }],
    });
    const service = TestBed.inject(LiveMultiviewService);
    const changes: [number, boolean][] = [];
    service
      .getChangedMatchListAsObs()
      .subscribe(({ matchCode, deleted }) => changes.push([matchCode, deleted]));

    service.toggleMatch(1);
    service.toggleMatch(2);
    service.changeMatchView(1);
    service.toggleMatch(3);
    service.toggleMatch(3);

    expect(service.getSelectedMatchCodes()).toEqual([2, 1]);
    expect(changes.slice(2)).toEqual([
      [1, false],
      [3, false],
      [3, true],
    ]);
  });
});
