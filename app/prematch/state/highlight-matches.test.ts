import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { BetPickService } from '../../platform/offer/bet-pick.service';
import { match, playOffer } from '../../shared/offer/offer-state.fixture';
import { HighlightMatches } from './highlight-matches';
import { HighlightType } from './highlight-type';
import { PrematchHighlightsService } from './prematch-highlights.service';

function showMatches() {
  const betPickService = { isBetPickDataReady: NEVER, getLiveTopSubject: NEVER };
  const { matches } = playOffer('MOBILE', [{ provide: BetPickService, useValue: betPickService }]);
  const list = TestBed.inject(PrematchHighlightsService).getList(HighlightType.TOP);
  const chosen = signal<string | undefined>(undefined);
  const shown = TestBed.runInInjectionContext(
    () => new HighlightMatches(signal(list), chosen, signal(5)),
  );
  const choose = (sport: string) => {
    chosen.set(sport);
    TestBed.tick();
  };
  TestBed.tick();
  return { matches, list, shown, choose, sports: () => matches.sent.map(({ args }) => args[1]) };
}

describe('HighlightMatches', () => {
  it('shows the matches of the sport chosen last, whatever answer arrives first', () => {
    const { matches, shown, choose, sports } = showMatches();
    expect(sports()).toEqual([]);
    choose('S');
    matches.answerMatches([match(1, 12)]);
    expect(shown.get()).toHaveLength(1);

    choose('T');
    expect(shown.get()).toBeUndefined();
    choose('B');
    expect(matches.sent[1].answers.observed).toBe(false);
    matches.answerMatches([match(2, 12), match(3, 12)]);
    expect(shown.get()).toHaveLength(2);
    expect(sports()).toEqual(['S', 'T', 'B']);
  });

  it('can try again after a failure, and keeps the old matches of the same sport', () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const { matches, shown, choose } = showMatches();
    choose('S');
    matches.fail();
    expect([shown.hasFailed(), shown.get()]).toEqual([true, undefined]);
    shown.tryAgain();
    expect(shown.hasFailed()).toBe(false);
    matches.answerMatches([match(1, 12)]);
    shown.tryAgain();
    matches.fail();
    expect(shown.get()).toHaveLength(1);
  });

  it('distinguishes sports that could not be loaded from a list without sports', () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const { matches, list, shown } = showMatches();
    list.loadSports();
    matches.fail();
    expect([shown.hasFailed(), shown.get()]).toEqual([true, undefined]);
    shown.tryAgain();
    matches.answer([]);
    expect([shown.hasFailed(), shown.get()]).toEqual([false, []]);
  });
});
