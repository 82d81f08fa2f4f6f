import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { pageRows } from './page-rows';

const idsFrom = (first: number) => Array.from({ length: 2000 }, (_, place) => first + place);

it('draws the first rows of each page, and keeps those of a page that is loaded again', () => {
  const ids = signal<number[]>([]);
  const shown = TestBed.runInInjectionContext(() => pageRows(ids));
  ids.set(idsFrom(100));
  expect(shown()).toBe(20);

  shown.set(300);
  ids.set(idsFrom(98));
  expect(shown()).toBe(300);

  ids.set(idsFrom(5000));
  expect(shown()).toBe(20);
});
