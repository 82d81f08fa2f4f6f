import type { Page } from '@playwright/test';

/** What a page shows of its address. Odds, scores and counts are left out, because they move. */
export interface Sight {
  title: string;
  headings: string[];
  /** The entries of the breadcrumbs. Those of a game are left out: they tell from which lobby the player came. */
  path: string[];
  /** What header, trees and tabs mark as chosen. */
  marks: string[];
  /** All that can be chosen there. */
  choices: string[];
  /** Captions, leagues, matches, games and messages in the order of the page. */
  list: string[];
  /** The list draws more rows when the player comes near its end. */
  hasMore: boolean;
  isWaiting: boolean;
}

const parts = {
  rows: [
    'h2',
    'h3',
    '.match-sides',
    'tq-result-teams',
    'tq-phone-league-row',
    'tq-lobby-game .open',
    'tq-casino-provider-tag',
    'tq-casino-lobby-tag',
    '.empty',
    '[role=alert]',
    'tq-lobby-game-view iframe',
  ].join(),
  choices: '[aria-pressed], [aria-current], [aria-selected]',
  chosen: '[aria-pressed=true], [aria-current]:not([aria-current=false]), [aria-selected=true]',
  waits: '.spin, .skeleton, tq-lobby-wait',
  /** Whatever is chosen here has no place in the address. */
  apart: [
    '.star',
    '.odd-btn',
    'tq-tree-head',
    'tq-banner-strip',
    'tq-banner-controls',
    'ion-modal',
    'tq-time-offer-filter',
    'tq-sort-filter',
    'tq-results-sort-filter',
    'tq-group-selects',
    'tq-ticket-column',
    'tq-footer',
    '.desk-row [aria-pressed]',
  ].join(),
  moving: '.count, .badge, .yellow-card, .red-card, .visually-hidden',
};

export function look(page: Page): Promise<Sight> {
  return page.evaluate(async (parts) => {
    // What has just arrived is drawn in the next frame.
    await new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)));
    const find = (selector: string, place: string) =>
      [...document.querySelectorAll(`${place} :is(${selector})`)].filter(
        (part) => part.checkVisibility({ visibilityProperty: true }) && !part.closest(parts.apart),
      );
    const name = (part: Element) => {
      const copy = part.cloneNode(true) as Element;
      for (const moving of copy.querySelectorAll(parts.moving)) moving.remove();
      const text = part.getAttribute('aria-label') ?? copy.textContent;
      return text.replace(/,? *\(?\d+\)? *$/, '').trim();
    };
    // Several countries have a "Superliga", so an entry of the tree is named with the branches in which it stands.
    const entry = (part: Element): string => {
      const branch = part.closest('tq-league-tree, tq-league-group-tree')?.previousElementSibling;
      return branch ? `${entry(branch)}: ${name(part)}` : name(part);
    };
    return {
      title: document.title,
      headings: find('h1', '[role=main]').map(name),
      path: find('a, [aria-current]', 'tq-breadcrumb-bar:not(.under-game)').map(name),
      marks: [...new Set(find(parts.chosen, 'body').map(entry))].sort(),
      choices: find(parts.choices, 'body').map(entry),
      list: find(parts.rows, '[role=main]').map(name),
      hasMore: find('.end', 'tq-more-rows').length > 0,
      isWaiting: find(parts.waits, '[role=main]').length > 0,
    };
  }, parts);
}

/**
 * Whether both pages are ready and show the same. The page of the walker may have more to show: rows of a list
 * that was scrolled, and marks in branches of the tree that he has opened.
 */
export function areSame(walked: Sight, opened: Sight): boolean {
  const [short, long] =
    walked.list.length < opened.list.length ? [walked, opened] : [opened, walked];
  let found = 0;
  for (const row of long.list) if (row === short.list[found]) found++;
  const marks = walked.marks.filter((mark) => opened.choices.includes(mark));
  return (
    [walked, opened].every(({ list, isWaiting }) => list.length > 0 && !isWaiting) &&
    found === short.list.length &&
    (short.hasMore || found === long.list.length) &&
    told({ ...walked, marks }) === told(opened)
  );
}

const told = ({ title, headings, path, marks }: Sight) =>
  JSON.stringify([title, headings, path, marks]);
