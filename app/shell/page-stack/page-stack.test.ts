import { Location } from '@angular/common';
import { provideLocationMocks } from '@angular/common/testing';
import { Component, DestroyRef, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { ActivatedRoute, provideRouter, RouteReuseStrategy, Router } from '@angular/router';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { IonicRouteStrategy } from '@ionic/angular/ionic-route-strategy';
import { provideScreenKit } from '../screen-kit';
import { PageStack } from './page-stack';

const template = '<ion-router-outlet [animated]="false" />';

@Component({ selector: 'tq-frame', template, imports: [PageStack] })
class FrameComponent {}
@Component({ selector: 'tq-offer-frame', template, imports: [PageStack] })
class OfferFrameComponent {}
@Component({ selector: 'tq-live-frame', template, imports: [PageStack] })
class LiveFrameComponent {}

let pagesMade = 0;
/** What the pages have been told about being shown and covered. */
let told: string[] = [];

@Component({ selector: 'tq-page', template: '{{ sport }} {{ number }}' })
class PageComponent {
  protected readonly sport = inject(ActivatedRoute).snapshot.params['sport'] as string;
  protected readonly number = ++pagesMade;

  constructor() {
    inject(DestroyRef).onDestroy(() => told.push(`${this.number} removed`));
  }

  ionViewWillEnter(): void {
    told.push(`${this.number} shown`);
  }
  ionViewWillLeave(): void {
    told.push(`${this.number} covered`);
  }
}

function start() {
  pagesMade = 0;
  told = [];
  TestBed.configureTestingModule({
    providers: [
      provideScreenKit(),
      provideRouter([
        {
          path: 'sr',
          component: OfferFrameComponent,
          children: [{ path: 'offer/:sport', component: PageComponent }],
        },
        {
          path: 'sr',
          component: LiveFrameComponent,
          children: [{ path: 'live/:sport', component: PageComponent }],
        },
      ]),
      { provide: RouteReuseStrategy, useClass: IonicRouteStrategy },
      provideLocationMocks(),
    ],
  });
  const fixture = TestBed.createComponent(FrameComponent);
  const element = fixture.nativeElement as HTMLElement;
  const router = TestBed.inject(Router);
  router.initialNavigation();
  return {
    fixture,
    router,
    shown: () =>
      [...element.querySelectorAll('tq-page')]
        .filter((page) => !page.closest('.ion-page-hidden'))
        .map((page) => `${page.closest('tq-offer-frame') ? 'offer' : 'live'}: ${page.textContent}`)
        .join(),
  };
}

it('replaces methods that the kit still has, with as many parameters as before', () => {
  const { stackCtrl } = start()
    .fixture.debugElement.query(By.directive(IonRouterOutlet))
    .injector.get(IonRouterOutlet) as unknown as { stackCtrl: object };
  const methods = Object.getPrototypeOf(stackCtrl) as Partial<Record<string, () => void>>;
  const countParameters = (method: string) => methods[method]?.length;
  expect({
    getExistingView: countParameters('getExistingView'),
    setActive: countParameters('setActive'),
  }).toEqual({ getExistingView: 1, setActive: 1 });
});

it('opens a page for each address and shows the old pages again on the way back', async () => {
  const { router, shown } = start();

  await router.navigateByUrl('/sr/offer/football');
  await expect.poll(shown).toBe('offer: football 1');
  await router.navigateByUrl('/sr/offer/tennis');
  await expect.poll(shown).toBe('offer: tennis 2');
  // By this, `ReadingPlaceService` knows which page is left.
  const pages = [...document.querySelectorAll<HTMLElement>('tq-page')];
  expect(pages.map(({ style }) => style.zIndex)).toEqual(['100', '101']);
  await router.navigateByUrl('/sr/live/football');
  await expect.poll(shown).toBe('live: football 3');

  TestBed.inject(Location).back();
  await expect.poll(shown).toBe('offer: tennis 2');
  TestBed.inject(Location).back();
  await expect.poll(shown).toBe('offer: football 1');
});

it('tells a page when another layout covers it, and when it is seen again', async () => {
  const { router, shown } = start();
  await router.navigateByUrl('/sr/offer/football');
  await router.navigateByUrl('/sr/live/football');
  await expect.poll(shown).toBe('live: football 2');
  await expect.poll(() => told).toEqual(['1 shown', '2 shown', '1 covered']);

  TestBed.inject(Location).back();
  await expect.poll(() => told.slice(3)).toEqual(['2 covered', '1 shown', '2 removed']);
  await router.navigateByUrl('/sr/offer/tennis');
  await expect.poll(() => told.slice(6)).toEqual(['1 covered', '3 shown']);
  await router.navigateByUrl('/sr/live/tennis');
  await expect.poll(() => told.slice(8)).toEqual(['4 shown', '3 covered']);
  await router.navigateByUrl('/sr/offer/hockey');
  await expect.poll(shown).toBe('offer: hockey 5');
  await expect.poll(() => told.slice(10)).toEqual(['4 covered', '5 shown', '4 removed']);
});

it('finds a page again whose address was rewritten while it was open', async () => {
  const { router, shown } = start();
  const location = TestBed.inject(Location);
  await router.navigateByUrl('/sr/offer/football');
  location.replaceState('/sr/offer/tennis', 'type=top');
  await router.navigateByUrl('/sr/offer/match');
  await expect.poll(shown).toBe('offer: match 2');

  location.back();
  await expect.poll(shown).toBe('offer: football 1');
});

it('follows the history to a page that is no longer in the stack', async () => {
  const { router, shown } = start();
  const location = TestBed.inject(Location);
  // A history entry without a page in the stack, as after a reload.
  location.go('/sr/offer/football');
  await router.navigateByUrl('/sr/offer/tennis');
  await expect.poll(shown).toBe('offer: tennis 1');

  location.back();
  await expect.poll(shown).toBe('offer: football 2');
  location.forward();
  await expect.poll(shown).toMatch('offer: tennis');
});

it('tells the open page that it is left when its layout is removed', async () => {
  const { fixture, router } = start();
  await router.navigateByUrl('/sr/offer/football');
  await expect.poll(() => told).toEqual(['1 shown']);
  fixture.destroy();
  expect(told).toEqual(['1 shown', '1 covered', '1 removed']);
});
