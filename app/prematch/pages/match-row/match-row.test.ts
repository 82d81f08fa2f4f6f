import { inputBinding, Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FeedStateService } from '../../../platform/base/feed/feed-state.service';
import { OdFeedService } from '../../../platform/live/od-feed.service';
import type { BetPickGroup } from '../../../platform/offer/offer-records';
import { OperatorMessages, providePlatform } from '../../../platform/platform.fixture';
import { HighlightType } from '../../state/highlight-type';
import { prematchMatch } from '../../state/prematch-match.fixture';
import { MatchTopDeskComponent } from './match-top-desk.component';
import { MatchTopComponent } from './match-top.component';

const noon = new Date(2030, 4, 3, 12).getTime();

const match = prematchMatch({
  kickOffTime: noon,
  odds: { 1: 1.5, 2: 3.2, 3: 1, 10: 1.9, 11: 1.8 },
  params: { goals: '2.5' },
  oddsCount: 40,
});

const result = { id: 1, tipTypes: [1, 2, 3], picksPerRow: 3 } as BetPickGroup;
const goals = {
  id: 10,
  tipTypes: [10, 11],
  picksPerRow: 2,
  handicapParam: 'goals',
} as BetPickGroup;
const placed = (specialValuePosition: string) => ({ ...goals, specialValuePosition });
const picks = [{ betPickCode: 1, specValue: 'NULL' }];
const mixed = { id: 20, displayType: 'MM', picks, picksPerRow: 3 } as unknown as BetPickGroup;

async function show<T>(row: Type<T>, inputs: Record<string, unknown>, happen?: () => void) {
  TestBed.configureTestingModule({ providers: [providePlatform()] });
  happen?.();
  const all = { componentType: HighlightType.BPGS_FOR_MULTIPLE_SPORTS, esMatch: match, ...inputs };
  const bindings = Object.entries(all).map(([name, value]) => inputBinding(name, () => value));
  const fixture = TestBed.createComponent(row, { bindings });
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const textsOf = (selector: string) =>
    [...element.querySelectorAll(selector)].map(({ textContent }) => textContent.trim());
  return {
    lines: textsOf('tq-odd-row'),
    columns: textsOf('tq-odd-row > .odd-col').join(' '),
    more: textsOf('.more, .more-odds').join(),
    head: textsOf('.match-head').join(),
  };
}

function loseConnection(): void {
  const feedState = TestBed.inject(FeedStateService);
  feedState.loseConnection();
  // A tap ends the time in which the player does not notice it yet.
  feedState.confirmCurrent();
}

function disableFeed(): void {
  TestBed.inject(OdFeedService).init();
  TestBed.inject(OperatorMessages).send('feeds', { disabled: [match.feed] });
}

describe('a match row', () => {
  it.each([
    { position: 'L', columns: '2.5 1.90 1.80' },
    { position: 'C', columns: '1.90 2.5 1.80' },
    { position: 'R', columns: '1.90 1.80 2.5' },
    { position: 'I', columns: '(2.5)1.90 (2.5)1.80' },
    { position: '', columns: '1.90 1.80' },
  ])('has the special value at "$position"', async ({ position, columns }) => {
    const groups = { bpgForSport: [placed(position)] };
    expect((await show(MatchTopDeskComponent, groups)).columns).toBe(columns);
  });

  it.each([
    { name: 'each group', inputs: {}, more: '36»' },
    { name: 'a mixed group', inputs: { bpgForSport: [mixed] }, more: '39»' },
    {
      name: 'locked odds',
      inputs: { esMatch: { ...match, kickOffTime: 0 } },
      more: '40»',
    },
    { name: 'odds that the operator has locked', happen: disableFeed, more: '40»' },
    { name: 'a lost connection', happen: loseConnection, more: '36»' },
  ])('counts the odds that only the match page shows: $name', async ({ inputs, happen, more }) => {
    const all = { bpgForSport: [result, goals], ...inputs };
    expect((await show(MatchTopDeskComponent, all, happen)).more).toBe(more);
  });

  it('names its league in full in lists of many', async () => {
    const { head } = await show(MatchTopDeskComponent, { showLeagueName: true });
    expect(head).toMatch(/^SUPERLIGA SRBIJE•/);
  });

  it('has a line for each group, and leaves out the league below its heading', async () => {
    const desktop = await show(MatchTopDeskComponent, { bpgForSport: [result, goals] });
    expect(desktop.lines).toEqual(['1.503.201.00', '1.901.80']);

    TestBed.resetTestingModule();
    const phone = await show(MatchTopComponent, { bpgForSport: [placed('C')] });
    expect(phone).toMatchObject({ lines: ['1.902.51.80'], more: '38\u00a0»' });
    expect(phone.head).toMatch(/^Super•.*12:00 - 03\/05/);

    TestBed.resetTestingModule();
    const inLeague = await show(MatchTopComponent, { bpgForSport: [result], showLeague: false });
    expect(inLeague.head).toMatch(/^•12:00 - 03\/05/);
  });
});
