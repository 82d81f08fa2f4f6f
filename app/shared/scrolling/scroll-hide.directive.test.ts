import { Component, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { DomController } from '@ionic/angular/dom-controller';
import { ScrollHideConfig, ScrollHideDirective } from './scroll-hide.directive';

@Component({
  template: `
    <footer
      [scrollHide]="config"
      [scrollContent]="content"
      (showFab)="hidden.push($event)"
    ></footer>
    <main #content></main>
  `,
  imports: [ScrollHideDirective],
})
class PageComponent {
  readonly config: ScrollHideConfig = { cssProperty: 'transform', maxValue: 56, type: 'FOOTER' };
  readonly hidden: boolean[] = [];
  readonly directive = viewChild.required(ScrollHideDirective);
}

/** A page of 3000 px in a window of 768 px, scrolled to one position after the other. */
async function scroll(...positions: number[]) {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: DomController, useValue: { write: (change: () => void) => change() } },
    ],
  });
  const fixture = TestBed.createComponent(PageComponent);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const area = element.querySelector('main')!;
  Object.defineProperty(area, 'scrollHeight', { value: 3000 });
  area.dispatchEvent(new Event('ionScrollStart'));
  for (const position of positions) {
    area.scrollTop = position;
    area.dispatchEvent(new Event('ionScroll'));
    await fixture.whenStable();
  }
  return {
    hidden: fixture.componentInstance.hidden.at(-1),
    transform: element.querySelector('footer')!.style.transform,
  };
}

it.each([
  { name: 'near the top', positions: [56], hidden: false },
  { name: 'on the way down', positions: [40, 57], hidden: true },
  { name: 'on the way up', positions: [500, 499], hidden: false },
  { name: 'up, but near the end', positions: [2200, 2150], hidden: true },
  { name: 'resting after the way up', positions: [500, 400, 400], hidden: false },
])('$name the footer is hidden: $hidden', async ({ positions, hidden }) => {
  const state = await scroll(...positions);

  expect(state.hidden).toBe(hidden);
  expect(state.transform).toBe(`translate3d(0px, ${hidden ? 56 : 0}px, 0px)`);
});
