/*
 * Runs the splitter on two small modules held in memory and compares which declarations land in
 * the early and the late half.
 */
import { expect, test } from '@playwright/test';
import { ModuleSplitter } from '../../tools/split-modules.ts';

/**
 * `page` uses only `shown`. The parameter of `late` has the same name but is no use of the
 * function, so the late half must not import it.
 */
const modules: Record<string, string> = {
  page: `import { shown } from 'library'; shown();`,
  library: `
    let count = 0;
    const openedAt = Date.now();
    function shown() { return count; }
    function add() { count++; }
    const Late = (() => { class Late { add = add; openedAt = openedAt; } return Late; })();
    function late(shown) { return shown + '${'.'.repeat(500)}'; }
    export { shown, add, late, Late };`,
};

test('only what can wait is cut off from the modules of the first screens', () => {
  const splitter = new ModuleSplitter({
    read: (path) => modules[path],
    resolve: (name) => name,
    isKit: () => false,
  });
  splitter.run('page');
  const { early, late } = splitter.split('library')!;
  // Matches only declarations indented by exactly four spaces, so the class inside `Late` is not
  // listed.
  const declared = (code: string) =>
    [...code.matchAll(/^ {4}(?:let|const|function) (\w+)/gm)].map(([, name]) => name);

  // No other module can change `count`, and the time must be that of the start.
  expect(declared(early)).toEqual(['count', 'openedAt', 'shown', 'add']);
  expect(declared(late)).toEqual(['Late', 'late']);
  expect(late).toMatch(/import\{\$openedAt as openedAt,\$add as add\}from"library\?early"/);
});
