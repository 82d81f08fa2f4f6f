import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { StateValue } from '../../platform/base/state/state-value';
import { BetPickService } from '../../platform/offer/bet-pick.service';
import type { BetMap, BetPickGroup, PrematchMatch } from '../../platform/offer/offer-records';
import { match, playOffer } from '../../shared/offer/offer-state.fixture';
import { BetPickGroupsService } from './bet-pick-groups.service';

const definitions: Partial<BetPickGroup>[] = [
  { id: 1, tipTypes: [1, 2, 3, 4] },
  { id: 2, tipTypes: [5, 6], handicapParam: 'goals', displaySpecifiers: '{goals} golova' },
];

/** Football has the groups 1 to 4 and one that is not defined, tennis has the group 5. */
function showGroups(viewType?: 'MOBILE') {
  const ready = new StateValue(true);
  const columns: Record<string, number[]> = { S: [2, 9, 1, 3, 4], T: [5] };
  const offer = playOffer(viewType, [
    {
      provide: BetPickService,
      useValue: {
        isBetPickDataReady: ready.changes,
        getLiveTopSubject: of(true),
        getPMTopBetPickGroupPositionList: (sport: string) =>
          columns[sport]
            ?.map((betPickGroupId, columnPosition) => ({ betPickGroupId, columnPosition }))
            .toReversed(),
        getBetPickGroupByKey: (id: number) =>
          id === 9 ? undefined : (definitions[id - 1] ?? { id, tipTypes: [] }),
        getHandicapParam: () => undefined,
      },
    },
  ]);
  const service = TestBed.inject(BetPickGroupsService);
  const shown = () => service.getSelectedBpgsPMTop().map(({ id }) => id);
  return { ...offer, ready, service, shown };
}

describe('BetPickGroupsService', () => {
  it('follows the sport in the address, and keeps its columns until another sport comes', async () => {
    const { service, ready, open, shown } = showGroups();
    await open('s/s');
    expect(shown()).toEqual([2, 1, 3]);
    service.updateSelectedBpgsPMTop(service.getAllBpgsPMTop().slice(3));
    for (const address of ['s/s/-/1', 'top-offer', 's/s']) await open(address);
    expect(shown()).toEqual([4, 2, 1]);

    await open('t/t/-/1/-/12');
    expect(shown()).toEqual([5]);
    await open('s/s');
    expect(shown()).toEqual([2, 1, 3]);
    service.updateSelectedBpgsPMTop([]);
    ready.publish(true);
    expect(shown()).toEqual([2, 1, 3]);
  });

  it('shows as many columns as the window has room for, first the chosen one', async () => {
    const { device, isWide, open, service, shown } = showGroups('MOBILE');
    await open('s/s');
    expect(shown()).toEqual([2]);
    service.updateSelectedBpgsPMTop(service.getAllBpgsPMTop().slice(2, 3));
    expect(shown()).toEqual([3]);
    isWide.set(true);
    expect(shown()).toEqual([3, 2, 1]);
    device.publish('DESKTOP');
    expect(shown()).toEqual([3, 2, 1, 4]);
  });

  it.each([
    { position: 'L', fields: { handicapParam: 'goals' }, count: 4 },
    { position: 'C', fields: { displaySpecifiers: '{goals}' }, count: 4 },
    { position: 'I', fields: { handicapParam: 'goals' }, count: 3 },
    { position: 'L', fields: {}, count: 3 },
  ])('takes $count columns for three odds at $position with $fields', (row) => {
    const group = { picksPerRow: 3, specialValuePosition: row.position, ...row.fields };
    expect(showGroups().service.getColumnCount(group as BetPickGroup)).toBe(row.count);
  });

  const odds = (...lines: [tipType: number, line: string, ov: number][]): BetMap => {
    const betMap: BetMap = {};
    for (const [tipType, line, ov] of lines) (betMap[tipType] ??= {})[line] = { s: 'U', ov };
    return betMap;
  };
  const [result, goals] = definitions as BetPickGroup[];

  it.each<{ name: string; group: BetPickGroup; fields: Partial<PrematchMatch>; value?: string }>([
    {
      name: 'the main line',
      group: goals,
      fields: { betMap: odds([5, '2.5', 1.9], [6, '2.5', 1.8], [5, '3.5', 3], [6, '3.5', 1.2]) },
      value: '2.5',
    },
    {
      name: 'the parameter of a match without bet map',
      group: goals,
      fields: { betMap: null, odds: { 5: 1.9 }, params: { goals: '1.5' } },
      value: '1.5',
    },
    {
      name: 'the words around a specifier',
      group: goals,
      fields: { betMap: odds([5, 'goals=2.5', 1.9]) },
      value: '2.5',
    },
    { name: 'none without odds', group: goals, fields: { betMap: null, odds: null } },
    {
      name: 'none for a group without special values',
      group: result,
      fields: { betMap: odds([1, 'NULL', 2]) },
    },
  ])('shows $name', ({ group, fields, value }) => {
    const record = match(1, 12, { home: 'A', away: 'B', leagueName: 'L', ...fields });
    expect(showGroups().service.getPMTopSpecValue(record, group, true)).toBe(value);
  });
});
