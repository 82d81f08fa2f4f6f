import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { SpecialValueColumnComponent } from './special-value-column.component';

it.each([
  ['2.50', '2.5'],
  ['2.25', '2.25'],
  ['+1.75', '1.75'],
  ['-1.75', '-1.75'],
  ['1.50:2.250', '1.5:2.25'],
  ['2,5', '2,5'],
  ['3', '3'],
  ['0.0', '0.0'],
  ['0', ''],
])('the special value %s shows as "%s"', async (value, text) => {
  const bindings = [inputBinding('specialValue', () => value)];
  const fixture = TestBed.createComponent(SpecialValueColumnComponent, { bindings });
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).textContent).toBe(text);
});
