import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { DomainService } from '../base/configuration/domain.service';
import { LocaleStateService } from '../base/page/locale-state.service';
import { TranslationsService } from './translations.service';

describe('TranslationsService', () => {
  let translationsService: TranslationsService;
  let server: HttpTestingController;

  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: DomainService, useValue: { getAddress: () => '' } },
      ],
    });
    translationsService = TestBed.inject(TranslationsService);
    server = TestBed.inject(HttpTestingController);
    TestBed.inject(LocaleStateService).setLocale('sr');
  });

  afterEach(() => void vi.useRealTimers());

  const football = (name: string) => [{ sportTypeCode: 'S', name }];

  it('keeps the names of the newest language, whichever answer comes last', async () => {
    const serbian = translationsService.initializeSports();
    TestBed.inject(LocaleStateService).setLocale('en');
    const english = translationsService.initializeSports();
    const [first, second] = server.match('/sports.json');

    second.flush(football('Football'));
    first.flush(football('Fudbal'));
    await Promise.all([serbian, english]);

    expect(translationsService.getSportName('S')).toBe('Football');
  });

  it('a sport without a short name has its whole name, not its key', async () => {
    const loaded = translationsService.initializeSports();
    server.expectOne('/sports.json').flush(football('Fudbal'));
    await loaded;

    expect(translationsService.getShortName('S')).toBe('Fudbal');
  });

  it('sends the request again after a lost answer, because a failure would end the start', async () => {
    const loaded = translationsService.initializeSports();
    server.expectOne('/sports.json').error(new ProgressEvent('error'));
    await vi.advanceTimersByTimeAsync(1000);
    server.expectOne('/sports.json').flush(football('Fudbal'));
    await loaded;

    expect(translationsService.getSportName('S')).toBe('Fudbal');
  });

  it('waits for the names of promo tags as long as the connection is lost, and shows no code meanwhile', async () => {
    translationsService.initializePromoTags();
    for (let tries = 0; tries < 6; tries++) {
      server.expectOne('/promo-tags.json').error(new ProgressEvent('error'));
      await vi.advanceTimersByTimeAsync(30_000);
    }
    expect(translationsService.getPromoTagName('DERBI')).toBe('');

    server.expectOne('/promo-tags.json').flush({ DERBI: 'Derbi kola' });
    await vi.advanceTimersByTimeAsync(0);
    expect(translationsService.getPromoTagName('DERBI')).toBe('Derbi kola');
    expect(translationsService.getPromoTagName('NBA'), 'a tag without a name').toBe('NBA');

    translationsService.initializePromoTags();
    server.expectNone('/promo-tags.json');
  });

  it('shows the codes of promo tags when the back end has no names for them', async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    translationsService.initializePromoTags();
    server.expectOne('/promo-tags.json').flush('', { status: 404, statusText: 'Not Found' });
    await vi.advanceTimersByTimeAsync(0);
    expect(translationsService.getPromoTagName('DERBI')).toBe('DERBI');
  });

  it.each([
    ['sr/ponuda', 'Offer'],
    ['sr/ponuda/fudbal/S', 'Offer'],
    ['sr/ponuda;lobbyCode=VIP', 'Offer'],
    ['sr/ponuda-dana', 'Home'],
    ['en/offer', undefined],
  ])('gives %s the tags of the nearest page: %s', async (path, title) => {
    translationsService.initializeSeoTags();
    server.expectOne('/page-tags.json').flush({
      sr: { title: 'Home', description: '' },
      'sr/ponuda': { title: 'Offer', description: '' },
    });
    await vi.advanceTimersByTimeAsync(0);

    expect(translationsService.getPageTags(path)?.title).toBe(title);
  });
});
