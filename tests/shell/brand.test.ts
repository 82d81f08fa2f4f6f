/*
 * Puts another brand into the text of the client's sources, in memory only, and checks that no
 * trace of the old name or colour is left. Then derives palettes from several pairs of colours and
 * checks that text stays readable on each.
 */
import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import Color from 'colorjs.io';
import { brandPalette } from '../../tools/brand-palette.ts';
import { brandingFor } from '../../tools/write-brand.ts';
import { expect, test } from '../client.ts';

const toAcme = brandingFor('Acme <Bet>', 'Acme', { dark: '#0B3D91', bright: '#ffd23f' });

test('another brand leaves nothing of the old one in the client', () => {
  const root = join(import.meta.dirname, '../..');
  const files = globSync(
    ['app/**/*.{css,html,js,ts,webmanifest}', 'assets/**/*.{css,html,js,svg}'],
    {
      cwd: root,
      exclude: ['**/*.test.ts', 'assets/logo/**'],
    },
  );
  const left = files.filter((path) => {
    const text = toAcme(readFileSync(join(root, path), 'utf8'));
    // Comments may name the house where the client was made.
    return /SorvanQwel|0c3a00/i.test(text.replace(/\/\*.*?\*\//gs, ''));
  });
  // Guards against patterns that match too little, since an empty list of files would also leave
  // nothing behind.
  expect(files.length).toBeGreaterThan(500);
  expect(left).toEqual([]);
});

test.describe('text can be read in', () => {
  for (const { name, dark, bright } of [
    { name: 'our green', dark: '#0c3a00', bright: '#a4ed5d' },
    { name: 'a clear blue', dark: '#0b4fd6', bright: '#7fd4ff' },
    { name: 'orange and yellow', dark: '#ff6600', bright: '#ffcc00' },
    { name: 'two colours the wrong way round', dark: '#ffd400', bright: '#111111' },
    { name: 'black and red', dark: '#000000', bright: '#e10600' },
  ]) {
    test(name, () => {
      const palette = brandPalette({ dark, bright });
      const hardToRead = [
        ['#ffffff', 'brand'],
        ['#ffffff', 'brand-hover'],
        ['on-brand-muted', 'brand'],
        ['highlight', 'brand'],
        ['brand', 'highlight-hover'],
        ['brand-ink', '#f2f3f5'],
        ['brand-ink', 'brand-soft'],
        ['highlight', '#1c2c4d'],
        ['highlight', 'highlight-soft'],
      ].filter((pair) => {
        // Names such as brand are looked up in the palette, while a fixed colour such as #f2f3f5
        // has no entry there and stands for itself.
        const [ink, ground] = pair.map((color) => new Color(palette[color] ?? color));
        // WCAG asks for a contrast of at least 4.5 to 1 for normal text at level AA.
        return ink.contrast(ground, 'WCAG21') < 4.5;
      });
      expect(hardToRead).toEqual([]);
    });
  }
});
