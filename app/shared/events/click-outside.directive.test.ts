import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ClickOutsideDirective } from './click-outside.directive';

@Component({
  template: `
    <button class="opener" (click)="open.set(true)">Open</button>
    @if (open()) {
      <ul tqClickOutside (clickOutside)="open.set(false)">
        <button class="option">One</button>
      </ul>
    }
  `,
  imports: [ClickOutsideDirective],
})
class ListComponent {
  readonly open = signal(false);
}

it('lets the first click outside pass and closes a list with the next', async () => {
  const fixture = TestBed.createComponent(ListComponent);
  const element = fixture.nativeElement as HTMLElement;
  document.body.append(element);
  const clickOn = async (selector: string) => {
    document.querySelector<HTMLElement>(selector)!.click();
    await fixture.whenStable();
    return fixture.componentInstance.open();
  };
  await fixture.whenStable();

  expect(await clickOn('.opener')).toBe(true);
  expect(await clickOn('.option')).toBe(true);
  expect(await clickOn('body')).toBe(true);
  expect(await clickOn('body')).toBe(false);
});
