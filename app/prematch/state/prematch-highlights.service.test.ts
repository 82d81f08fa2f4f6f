/*
 * Checks the lists that PrematchHighlightsService hands out: the order of their sports, the choice
 * of a sport, and the groups shown as columns. showHighlights builds one list over stubbed
 * layouts, and a test then calls loadSports and answers the request itself. Publishing to
 * definitions or device plays a new set of definitions or a change of view type.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { StateValue } from '../../platform/base/state/state-value';
import { BetPickService } from '../../platform/offer/bet-pick.service';
import { FavoriteService } from '../../platform/offer/favorite.service';
import { playOffer } from '../../shared/offer/offer-state.fixture';
import { HighlightType } from './highlight-type';
import { HighlightListType, PrematchHighlightsService } from './prematch-highlights.service';

/** Each sport has the groups 1 to 4 as columns, and a group 9 that is no longer defined. */
function showHighlights(type: HighlightListType = HighlightType.TOP) {
  const definitions = new StateValue(true);
  // Listed out of order, so the expected 1, 2, 3 cannot come from the order of this array.
  const positions = [4, 9, 2, 1, 3].map((id) => ({ betPickGroupId: id, columnPosition: id }));
  const offer = playOffer('DESKTOP', [
    {
      provide: BetPickService,
      useValue: {
        isBetPickDataReady: definitions.changes,
        getLiveTopSubject: of(true),
        getPMTopBetPickGroupPositionList: () => positions,
        // Sport S gets just the first position, which is group 4. Other sports have no layout at
        // all.
        getPMBonusTipBetPickGroupPositionList: (sport: string) =>
          sport === 'S' ? positions.slice(0, 1) : undefined,
        // Group 9 has a position but no definition, so it must not take up a column.
        getBetPickGroupByKey: (id: number) => (id === 9 ? undefined : { id }),
      },
    },
    { provide: FavoriteService, useValue: { sportFavoriteSet: new Set(['T']) } },
  ]);
  const list = TestBed.inject(PrematchHighlightsService).getList(type);
  const answer = (sports: string[], place?: number) => offer.matches.answer(sports, place);
  const columns = (sport: string) => list.getSelectedBpgs(sport).map(({ id }) => id);
  return { ...offer, definitions, list, answer, columns };
}

describe('PrematchHighlightsService', () => {
  it('begins with a favourite sport, unless the address names another one of the list', () => {
    const { list, answer } = showHighlights();
    expect(list.findSport('S')).toBeUndefined();
    list.loadSports();
    answer(['S', 'B', 'T']);
    // T is the favourite and moves to the front, while S and B keep their order.
    expect(list.getSports()).toEqual(['T', 'S', 'B']);
    // Without a name, or with X, which is not in the list, the first sport T is taken.
    expect([undefined, 'S', 'X'].map((named) => list.findSport(named))).toEqual(['T', 'S', 'T']);
  });

  it('uses the sports requested last, and keeps them when there are none or loading fails', () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const { matches, list, answer } = showHighlights();
    list.loadSports();
    list.loadSports();
    // The later request is answered first. The answer B to the earlier one then comes too late and
    // must not replace S.
    answer(['S'], 1);
    answer(['B'], 0);
    list.loadSports();
    answer([]);
    list.loadSports();
    matches.fail();
    expect(list.getSports()).toEqual(['S']);
  });

  it('shows the first defined groups of the sport until the player chooses others', () => {
    const { list, answer, columns, definitions, device } = showHighlights();
    list.loadSports();
    answer(['S', 'T']);
    expect(columns('S')).toEqual([1, 2, 3]);
    expect(list.getAllBpgs('S')).toHaveLength(4);

    // The chosen group 4 goes first, and the defaults 1 and 2 fill the remaining two columns. T
    // keeps its own columns.
    list.updateSelectedBpgs('S', [list.getAllBpgs('S')[3]]);
    expect([columns('S'), columns('T')]).toEqual([
      [4, 1, 2],
      [1, 2, 3],
    ]);
    // New definitions discard the player's choice, even though the value published is the same.
    definitions.publish(true);
    expect(columns('S')).toEqual([1, 2, 3]);

    // The phone has room for one column, so the first default is left.
    device.publish('MOBILE');
    expect(columns('S')).toEqual([1]);
  });

  it('shows no columns for the bonus tips of a sport without a layout of its own', () => {
    const { list, answer, columns } = showHighlights(HighlightType.BONUS);
    list.loadSports();
    answer(['S', 'T']);
    expect([columns('S'), columns('T')]).toEqual([[4], []]);
  });
});
