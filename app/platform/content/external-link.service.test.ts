import { HttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { GlobalConfig } from '../base/configuration/global-config';
import { LocaleStateService } from '../base/page/locale-state.service';
import { ExternalLinkService } from './external-link.service';

const site = 'https://content.example/pages';
const address = (name: string) => `${site}?lang=sr&slug=${name}`;

describe('ExternalLinkService', () => {
  let service: ExternalLinkService;

  beforeEach(() => {
    GlobalConfig.properties.contentSiteUrl = site;
    TestBed.configureTestingModule({
      providers: [
        { provide: HttpClient, useValue: {} },
        { provide: LocaleStateService, useValue: { getLocale: () => 'sr' } },
      ],
    });
    service = TestBed.inject(ExternalLinkService);
  });
  afterEach(() => delete GlobalConfig.properties.contentSiteUrl);

  it.each([
    { key: 'promo', name: '', pageTitle: 'promotions_title' },
    { key: 'promoPage', name: 'promo-page', pageTitle: 'promotions_title' },
    { key: 'way-of-payin', name: 'way-of-payin', pageTitle: 'menu.way_of_payin' },
    { key: 'wayOfPayin', name: 'way-of-payin', pageTitle: 'menu.way_of_payin' },
    { key: 'career', name: 'career', pageTitle: 'career' },
    { key: 'x&lang=en', name: 'x%26lang%3Den', pageTitle: '' },
  ])('the page of "$key" is "$name"', ({ key, name, pageTitle }) => {
    expect(service.getExternalLinkPageParams(key)).toEqual({ url: address(name), pageTitle });
  });

  it.each(['/blog', 'https://content.example/sr/blog/?from=menu'])(
    'finds the data of the page %s',
    (page) => expect(service.transformToWPUrl(page)).toBe(address('blog')),
  );
});
