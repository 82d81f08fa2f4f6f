/*
 * Turns addresses below one root into pages and places. For lists whose query is made of ids, the
 * place also goes back through `toQuery` and must give the same query, so reading and writing keep
 * one form. Places are compared as strings, where '' stands for no ids.
 */
import { readOfferAddress, toQuery } from './offer-place';

const root = 'sr/ponuda';

it.each([
  { path: '', page: 'start', place: undefined },
  { path: '/top-offer', page: 'start', place: undefined },
  { path: '/fudbal/s', page: 'list', place: ['S', '', ''] },
  { path: '/fudbal/S?type=top', page: 'list', place: ['S', '', ''] },
  { path: '/fudbal/s/ostalo/0', page: 'list', place: ['S', '0', ''] },
  { path: '/fudbal/s/srbija/1/liga/12', page: 'list', place: ['S', '', '12'] },
  { path: '/fudbal/s/srbija/1/liga/12?leagues=12,34', page: 'list', place: ['S', '', '12,34'] },
  { path: '/fudbal/s?groups=3&leagues=12', page: 'list', place: ['S', '3', '12'] },
  { path: '/fudbal/s?leagues=x', page: 'list', place: ['S', '', ''] },
  { path: '/fudbal/S/liga/12/special/a-v-b/9', page: 'match', place: ['S', '', '12'] },
])('the address "$path" names $place', ({ path, page, place }) => {
  const found = readOfferAddress(`/${root}${path}`, root)!;
  expect(found.page).toBe(page);
  const { sport, groups, leagues } = found.place ?? {};
  expect(found.place && [sport, groups?.join(), leagues?.join()]).toEqual(place);
  // What the path does not name stands in the query, so the same address comes out again.
  if (found.page === 'list' && !path.includes('type') && !path.includes('x')) {
    expect([toQuery(found.place!, found.words)]).toEqual([expectedQuery(path)]);
  }
});

/**
 * `toQuery` writes leagues before groups. Sorting and reversing gives that order, so
 * `groups=3&leagues=12` is expected as `leagues=12&groups=3`.
 */
const expectedQuery = (path: string) =>
  (path.split('?')[1] ?? '').split('&').sort().reverse().join('&');

it('the address of a page with highlights names the sport of each list', () => {
  const { sports } = readOfferAddress(`/${root}?top=t&next=B&from=chat`, root)!;
  // `toEqual` ignores keys that are undefined, so `bonus` need not be named here.
  expect(sports).toEqual({ top: 'T', next: 'B' });
});

it('an address of another part of the client names no place', () => {
  // This path begins with the root's text too. It is refused because a slash must follow the root.
  expect(readOfferAddress('/sr/ponuda-dana/fudbal/s', root)).toBeUndefined();
  expect(readOfferAddress('/sr/uzivo/fudbal/s', root)).toBeUndefined();
});
