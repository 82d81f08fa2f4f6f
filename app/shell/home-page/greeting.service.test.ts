/*
 * Checks which pop-ups GreetingService opens for different visitors, and in which order they wait
 * for each other. The helper visit() prepares the storage, the configuration and the fakes,
 * creates the service and greets once. The fake dialog service draws nothing: it notes the id of
 * each dialog and keeps it open until the test closes it. The cases therefore compare lists of
 * ids.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { BehaviorSubject } from 'rxjs';
import { GlobalConfig } from '../../platform/base/configuration/global-config';
import { CookiesPolicyService } from '../../platform/base/outside/cookies-policy.service';
import { ImageService } from '../../platform/content/image.service';
import { DialogOptions, DialogService } from '../../shared/dialogs/dialog.service';
import { UtilsService } from '../../shared/platform-checks/utils.service';
import { GreetingService } from './greeting.service';

const hourMs = 3_600_000;

/**
 * Differences from the usual visitor. The entries of stored go into localStorage under their own
 * keys, and ignored becomes the setting ignoreImagesForIds.
 */
interface Visitor {
  native?: boolean;
  sentByAffiliate?: boolean;
  stored?: Record<string, string>;
  ignored?: string;
}

/**
 * Waits for the dialogs that are still loading: after the end of this file they
 * would break the next tests.
 */
const screens: unknown[] = [];
afterAll(() => Promise.all(screens));

/** A visitor with an Android phone who sees every pop-up, except for the given differences. */
function visit({ native = false, sentByAffiliate = false, stored = {}, ignored }: Visitor) {
  // Storage and GlobalConfig are shared by all cases, so each visit starts by overwriting what the
  // one before has left.
  localStorage.clear();
  Object.entries(stored).forEach(([key, value]) => localStorage.setItem(key, value));
  GlobalConfig.icParams = { newVersionUrlAndroid: '/app.apk' };
  GlobalConfig.properties = { ignoreImagesForIds: ignored };
  const closing = new Map<string, () => void>();
  const opened: string[] = [];
  // The picture is opened without an id, so it is noted as 'image'. The promise of onDidDismiss
  // stays pending until close() is called with the same id, which is how a case holds a pop-up
  // open.
  const openDialog = async (options: DialogOptions) => {
    screens.push(options.component);
    const { id = 'image' } = options;
    opened.push(id);
    return { onDidDismiss: () => new Promise<void>((resolve) => closing.set(id, resolve)) };
  };
  // A BehaviorSubject emits on subscription and does not complete, so the picture is at hand as
  // soon as the service asks for it.
  const images = new BehaviorSubject({
    ImageWithTranslations: [{ iImage: { id: 12, fileType: 'png' } }],
  });
  const fakes = new Map<unknown, object>([
    [TranslateService, { instant: (key: string) => key }],
    [DialogService, { openDialog }],
    [CookiesPolicyService, { showCookiesConsentPopup: async () => !native }],
    [
      UtilsService,
      {
        isPlatformMobileBrowser: () => !native,
        isPlatformAndroid: () => true,
      },
    ],
    [
      ImageService,
      {
        getCommercialImages: () => images,
        showCommercialImage: async () => true,
        setLastImageShowingTime: async () => undefined,
        getImageSrc: () => '',
      },
    ],
  ]);
  TestBed.configureTestingModule({
    providers: [...fakes].map(([provide, useValue]) => ({ provide, useValue })),
  });
  // The service subscribes to its greetings in the constructor, and the Subject behind them keeps
  // nothing for later. It must exist before the first greet().
  const greetingService = TestBed.inject(GreetingService);
  const greet = () => greetingService.greet({ sentByAffiliate });
  greet();
  return { greet, opened, close: (id: string) => closing.get(id)?.() };
}

describe('the pop-ups at the start', () => {
  it('do not wait for an answer about cookies, and come once however often the client reloads', async () => {
    const { greet, opened, close } = visit({});
    const first = ['cookies-modal', 'download-modal'];
    await expect.poll(() => opened.toSorted()).toEqual(first);
    // This second greeting arrives while the app offer is still open and is dropped. Closing the
    // offer lets the first greeting go on to the picture, so each id appears once.
    greet();
    close('download-modal');
    await expect.poll(() => opened.toSorted()).toEqual([...first, 'image']);
  });

  // The offer of the app holds the picture back and is not closed here, so a visitor sees one or
  // the other. A refusal 23 hours ago is 82,800,000 ms old, less than the pause of 86,400,000 ms,
  // and the picture comes; after 25 hours it is 90,000,000 ms, and the app is offered again.
  it.each<{ name: string; visitor: Visitor; others: string[] }>([
    { name: 'never offered', visitor: {}, others: ['download-modal'] },
    { name: 'downloaded', visitor: { stored: { downloadAppClicked: 'true' } }, others: ['image'] },
    {
      name: 'refused within a day',
      visitor: { stored: { dateBannerClosed: String(Date.now() - 23 * hourMs) } },
      others: ['image'],
    },
    {
      name: 'refused longer ago',
      visitor: { stored: { dateBannerClosed: String(Date.now() - 25 * hourMs) } },
      others: ['download-modal'],
    },
    { name: 'sent by an affiliate', visitor: { sentByAffiliate: true }, others: ['image'] },
  ])('app $name: $others beside the cookies', async ({ visitor, others }) => {
    const { opened } = visit(visitor);
    await expect.poll(() => opened.toSorted()).toEqual(['cookies-modal', ...others]);
  });

  // In the app, the fakes answer that no consent is needed and that this is no mobile browser, so
  // the first two pop-ups fall away.
  it('leave out the cookies in the app', async () => {
    const { opened } = visit({ native: true });
    await expect.poll(() => opened).toEqual(['image']);
  });

  it('leave out an ignored picture', async () => {
    const { opened } = visit({ native: true, ignored: '40#12' });
    // Polling would not help here, since the list is empty from the start and would match at once.
    // A timer runs after the pending promise steps, so a picture that was not left out would be
    // noted by then.
    await new Promise((resolve) => setTimeout(resolve));
    expect(opened).toEqual([]);
  });
});
