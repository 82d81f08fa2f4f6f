import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { BetPickService } from '../../platform/offer/bet-pick.service';
import { FavoriteService } from '../../platform/offer/favorite.service';
import { StateValue } from '../../platform/base/state-value';
import { playOffer } from '../../shared/offer/offer-state.fixture';
import { HighlightType } from './highlight-type';
import { OfferResetService } from './offer-reset.service';
import { HighlightListType, PrematchHighlightsService } from './prematch-highlights.service';

/** Each sport has the groups 1 to 4 as columns, and a group 9 that is no longer defined. */
function showHighlights(viewType?: 'MOBILE') {
  const definitions = new StateValue(true);
  const positions = [4, 9, 2, 1, 3].map((id) => ({ betPickGroupId: id, columnPosition: id }));
  const offer = playOffer(viewType, [
    {
      provide: BetPickService,
      useValue: {
        isBetPickDataReady: definitions.changes,
        getLiveTopSubject: of(true),
        getPMTopBetPickGroupPositionList: () => positions,
        getPMBonusTipBetPickGroupPositionList: (sport: string) =>
          sport === 'S' ? positions.slice(0, 1) : undefined,
        getBetPickGroupByKey: (id: number) => (id === 9 ? undefined : { id }),
      },
    },
    { provide: FavoriteService, useValue: { sportFavoriteSet: new Set(['T']) } },
  ]);
  const service = TestBed.inject(PrematchHighlightsService);
  const columns = (type: HighlightListType) =>
    service
      .getList(type)
      .getSelectedBpgs()
      .map(({ id }) => id);
  return { ...offer, definitions, service, columns };
}

describe('PrematchHighlightsService', () => {
  it.each([
    { name: 'top', type: HighlightType.TOP, kept: 'T' },
    { name: 'bonus', type: HighlightType.BONUS, kept: 'T' },
    { name: 'last-minute', type: HighlightType.LAST_MIN, kept: 'S' },
  ])('begins the $name list with a favourite sport, and then with $kept', ({ type, kept }) => {
    const { matches, service } = showHighlights();
    const list = service.getList(type);
    list.loadSports();
    matches.answer(['S', 'B', 'T']);
    expect(list.getSports()).toEqual(['T', 'S', 'B']);
    expect(list.getSelectedSport()).toBe('T');

    list.updateSelectedSport('S');
    list.loadSports();
    matches.answer(['S', 'T']);
    expect(list.getSelectedSport()).toBe(kept);
  });

  it('uses the sports requested last, and keeps them when there are none or loading fails', () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const { matches, service } = showHighlights();
    const list = service.getList(HighlightType.TOP);
    list.loadSports();
    list.loadSports();
    matches.answer(['S'], 1);
    matches.answer(['B'], 0);
    list.loadSports();
    matches.answer([]);
    list.loadSports();
    matches.fail();
    expect(list.getSports()).toEqual(['S']);
  });

  it('shows the first defined groups of the sport until the player chooses others', () => {
    const { service, columns, definitions, device } = showHighlights();
    const list = service.getList(HighlightType.TOP);
    list.updateSelectedSport('S');
    expect(columns(HighlightType.TOP)).toEqual([1, 2, 3]);
    expect(list.getAllBpgs()).toHaveLength(4);

    list.updateSelectedBpgs([list.getAllBpgs()[3]]);
    expect(columns(HighlightType.TOP)).toEqual([4]);
    definitions.publish(true);
    expect(columns(HighlightType.TOP)).toEqual([1, 2, 3]);

    device.publish('MOBILE');
    expect(columns(HighlightType.TOP)).toEqual([1]);
  });

  it('shows no columns for the bonus tips of a sport without a layout of its own', () => {
    const { service, columns } = showHighlights();
    const list = service.getList(HighlightType.BONUS);
    list.updateSelectedSport('S');
    expect(columns(HighlightType.BONUS)).toEqual([4]);
    list.updateSelectedSport('T');
    expect(columns(HighlightType.BONUS)).toEqual([]);
  });

  it('selects the first sport of the next matches when the offer is reset', () => {
    const { matches, service } = showHighlights();
    const list = service.getList(HighlightType.LAST_MIN);
    const reset = () => TestBed.inject(OfferResetService).sendResetOfferEvent();
    reset();
    expect(list.getSelectedSport()).toBeUndefined();
    list.loadSports();
    matches.answer(['T', 'S']);
    list.updateSelectedSport('S');
    reset();
    expect(list.getSelectedSport()).toBe('T');
  });
});
