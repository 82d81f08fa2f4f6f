import { TestBed } from '@angular/core/testing';
import { CategoryService } from './category.service';
import type { OfferNode } from './offer-node';
import { category } from './offer-state.fixture';

/** Sport S with group 1 (leagues 11, 12, 13) and group 2 (league 21), sport T with group 3 (31). */
function showTree() {
  const service = TestBed.inject(CategoryService);
  const group = (id: string, ...leagues: string[]) =>
    category('GROUP', id, { children: leagues.map((league) => category('LEAGUE', league)) });
  const sports = service.mapExtendedCategories([
    category('SPORT', 'S', { children: [group('1', '11', '12', '13'), group('2', '21')] }),
    category('SPORT', 'T', { children: [group('3', '31')] }),
  ]);
  const choose = (id: string, selected = true) => {
    const node = service.findNodeById(sports, id)!;
    node.selected = selected;
    service.propagateSelectionUp(sports, node);
    service.propagateSelectionDown(node);
  };
  const chosen = (nodes: OfferNode[] = sports): string[] =>
    nodes.flatMap((node) => [...(node.selected ? [node.id] : []), ...chosen(node.children)]);
  return { service, sports, choose, chosen };
}

describe('CategoryService', () => {
  it.each([
    { name: 'one league', taps: ['11'], expected: ['11'] },
    { name: 'all leagues of a group', taps: ['11', '12', '13'], expected: ['1', '11', '12', '13'] },
    { name: 'a group', taps: ['2'], expected: ['2', '21'] },
    {
      name: 'all groups of a sport',
      taps: ['1', '2'],
      expected: ['S', '1', '11', '12', '13', '2', '21'],
    },
    { name: 'another sport', taps: ['1', '31'], expected: ['T', '3', '31'] },
  ])('choosing $name marks all that belongs to it and nothing else', ({ taps, expected }) => {
    const { choose, chosen } = showTree();
    for (const id of taps) choose(id);
    expect(chosen()).toEqual(expected);
  });

  it('unmarks a sport and its group with the first league that is removed, but no other league', () => {
    const { choose, chosen } = showTree();
    choose('S');
    choose('12', false);
    expect(chosen()).toEqual(['11', '13', '2', '21']);
  });

  it('unmarks the whole tree when a league outside of it is chosen', () => {
    const { service, sports, choose, chosen } = showTree();
    choose('1');
    const [outside] = service.mapExtendedCategories([category('LEAGUE', '11')]);
    outside.selected = true;
    service.propagateSelectionUp(sports, outside);
    expect(chosen()).toEqual([]);
  });
});
