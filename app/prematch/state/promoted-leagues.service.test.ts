import { TestBed } from '@angular/core/testing';
import { category, playOffer } from '../../shared/offer/offer-state.fixture';
import { PromotedLeaguesService } from './promoted-leagues.service';

it.each([
  { sports: ['S', 'S'], expected: true },
  { sports: ['S', 'T'], expected: false },
  { sports: [], expected: false },
])('a promo group of $sports can be chosen as a whole: $expected', ({ sports, expected }) => {
  playOffer();
  const children = sports.map((url, place) => category('LEAGUE', String(place), { url }));
  const group = category('GROUP', '7', { url: 'S', children });
  expect(TestBed.inject(PromotedLeaguesService).hasOneSport(group)).toBe(expected);
});
