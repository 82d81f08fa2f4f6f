import { TestBed } from '@angular/core/testing';
import { NavigationEnd, provideRouter, Router } from '@angular/router';
import { Subject } from 'rxjs';
import { MetaService } from './meta.service';
import { TranslationsService } from './translations.service';

const tagsShown = () => ({
  title: document.title,
  description: document.querySelector('meta[name="description"]')?.getAttribute('content'),
  canonical: document.querySelector<HTMLLinkElement>('link[rel="canonical"]')?.href,
});

it('sets the tags of a page before later listeners get the navigation event', async () => {
  const loaded = new Subject<true>();
  const translationsService = {
    isSeoDataReady: () => loaded,
    getPageTags: (path: string) => ({ title: `Title of ${path}`, description: `About ${path}` }),
  };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: '**', children: [] }]),
      { provide: TranslationsService, useValue: translationsService },
    ],
  });
  const router = TestBed.inject(Router);
  const heard: object[] = [];

  TestBed.inject(MetaService).updateMetaTags();
  router.events.subscribe((event) => {
    if (event instanceof NavigationEnd) heard.push(tagsShown());
  });
  await router.navigateByUrl('/sr/ponuda?type=promo#top');

  expect(heard).toEqual([
    {
      title: 'Title of sr/ponuda',
      description: 'About sr/ponuda',
      canonical: `${location.origin}/sr/ponuda`,
    },
  ]);
});
