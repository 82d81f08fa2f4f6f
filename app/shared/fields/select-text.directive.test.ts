import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { SelectTextDirective } from './select-text.directive';

@Component({
  template: '<input tqSelectText value="20.00" />',
  imports: [SelectTextDirective],
})
class StakeComponent {}

/** What a tap does in Safari: the browser sets caret or selection before the click. */
function tap(field: HTMLInputElement, from: number, to = from): void {
  field.dispatchEvent(new Event('pointerdown'));
  field.focus();
  field.setSelectionRange(from, to);
  field.click();
}

it.each<[string, (field: HTMLInputElement) => void, string]>([
  ['a tap', (field) => tap(field, 2), '20.00'],
  ['a second tap', (field) => [2, 3].forEach((place) => tap(field, place)), ''],
  ['a finger that drags across a part', (field) => tap(field, 0, 2), '20'],
  ['the keyboard', (field) => field.focus(), '20.00'],
  [
    'the keyboard after a finger that only scrolled',
    (field) => {
      field.dispatchEvent(new Event('pointerdown'));
      field.dispatchEvent(new Event('pointercancel'));
      field.focus();
    },
    '20.00',
  ],
])('%s selects what the player expects', async (_, comes, selected) => {
  const fixture = TestBed.createComponent(StakeComponent);
  const element = fixture.nativeElement as HTMLElement;
  document.body.append(element);
  await fixture.whenStable();
  const field = element.querySelector('input')!;

  comes(field);

  expect(field.value.slice(field.selectionStart!, field.selectionEnd!)).toBe(selected);
});
