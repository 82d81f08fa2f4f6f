// Declares the elements of the kit.
import type {} from '@ionic/core';
import { Location } from '@angular/common';
import { provideLocationMocks } from '@angular/common/testing';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { ReadingPlaceService } from './reading-place.service';

@Component({ selector: 'tq-area', template: '' })
class AreaComponent {}

/** Opens a page between the columns, with the `z-index` that the kit gives it. Returns what scrolls it. */
function openPage(zIndex = 101): HTMLElement {
  const scroller = document.createElement('div');
  scroller.scrollTo = (place?: number | ScrollToOptions) => {
    scroller.scrollTop = (place as ScrollToOptions).top!;
  };
  const content = document.createElement('ion-content');
  content.append(scroller);
  const page = document.createElement('div');
  page.className = 'ion-page';
  page.style.zIndex = String(zIndex);
  page.append(Object.assign(content, { getScrollElement: () => Promise.resolve(scroller) }));
  document.querySelector('.col-center')!.append(page);
  page.dispatchEvent(new CustomEvent('ionViewWillEnter'));
  return scroller;
}

it('leads back to the place on a page that had just opened when it began to follow the player', async () => {
  TestBed.configureTestingModule({
    providers: [provideRouter([{ path: '**', component: AreaComponent }]), provideLocationMocks()],
  });
  const router = TestBed.inject(Router);
  router.initialNavigation();
  await router.navigateByUrl('/offer/football');
  document.body.innerHTML = '<div class="col-center"></div>';
  // The player goes back from the third page to the second one.
  openPage(100);
  const scroller = openPage(99);
  openPage(100);
  TestBed.inject(ReadingPlaceService).followColumns();
  await Promise.resolve();
  scroller.scrollTop = 300;

  await router.navigateByUrl('/casino');
  document.querySelectorAll('.ion-page').forEach((page) => page.remove());
  TestBed.inject(Location).back();
  await expect.poll(() => router.url).toBe('/offer/football');
  const again = openPage();
  const scrolled = () => {
    again.append('one more row');
    return again.scrollTop;
  };
  await expect.poll(scrolled).toBe(300);
});
