import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { providePlatform } from '../platform.fixture';
import { BetPickService } from './bet-pick.service';
import type { BetPickGroup, PrematchMatch } from './offer-records';
import { PrematchBetService } from './prematch-bet.service';

const result = { id: 1001, sport: 'S', tipTypes: [1, 2], name: 'Konačan ishod' };
const goals = { id: 1010, sport: 'S', tipTypes: [10, 11], name: 'Golovi', handicapParam: 'goals' };
const open = (ov: number) => ({ s: 'U', ov });

const withBetMap = {
  sport: 'S',
  betMap: {
    1: { NULL: open(1.5) },
    2: { NULL: { s: 'C', ov: 2.6 } },
    10: { 2.5: open(2.06), 3.5: open(1.39) },
    11: { 2.5: open(1.73), 3.5: open(2.9) },
  },
  odds: {},
} as unknown as PrematchMatch;
const withoutBetMap = {
  sport: 'S',
  betMap: null,
  odds: { 1: 1.5, 10: 2.06, 11: 1.73 },
  params: { goals: '2.5' },
} as unknown as PrematchMatch;

async function definedBets() {
  TestBed.configureTestingModule({ providers: providePlatform() });
  const loaded = TestBed.inject(BetPickService).initializeBetPick();
  TestBed.inject(HttpTestingController)
    .expectOne((request) => request.url.endsWith('/offer/definitions'))
    .flush({ betLines: [], groups: [result, goals].map((group) => ({ ...group, betPicks: [] })) });
  await loaded;
  return TestBed.inject(PrematchBetService);
}

describe.each([
  { form: 'with bet map', match: withBetMap },
  { form: 'of a list', match: withoutBetMap },
])('a match $form', ({ match }) => {
  it('has odds for the main line, and for no other special value', async () => {
    const service = await definedBets();
    const group = goals as unknown as BetPickGroup;

    expect(service.getOddValue(match, 11, group)).toBe(1.73);
    expect(service.getOddValueForSpecVal(match, 11, '2.5')).toBe(1.73);
    expect(service.getOddValueForSpecVal(match, 11, '4.5')).toBeUndefined();
    expect(service.getOddValueForSpecVal(match, 11, undefined)).toBeUndefined();
  });

  it.each([undefined, null, '', 'NULL'])('takes %j for no special value', async (none) => {
    const service = await definedBets();

    expect(service.getOddValueForSpecVal(match, 1, none)).toBe(1.5);
    expect(service.getOddValueForSpecVal(match, 2, none)).toBeUndefined();
  });
});

it('returns the special value of the odds, and nothing for a group without one', async () => {
  const service = await definedBets();
  const { betMap } = withBetMap;

  expect(service.getPMSpecValue(betMap, goals as unknown as BetPickGroup)).toBe('2.5');
  expect(service.getPMSpecValue(betMap, result as unknown as BetPickGroup)).toBeUndefined();
});
