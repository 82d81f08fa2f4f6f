import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { BehaviorSubject } from 'rxjs';
import { CookiesPolicyService } from '../../platform/start-up/cookies-policy.service';
import { GlobalConfig } from '../../platform/base/global-config';
import { ImageService } from '../../platform/start-up/image.service';
import { DialogOptions, DialogService } from '../../shared/dialogs/dialog.service';
import { UtilsService } from '../../shared/platform-checks/utils.service';
import { GreetingService } from './greeting.service';

const hourMs = 3_600_000;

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
  localStorage.clear();
  Object.entries(stored).forEach(([key, value]) => localStorage.setItem(key, value));
  GlobalConfig.icParams = { newVersionUrlAndroid: '/app.apk' };
  GlobalConfig.properties = { ignoreImagesForIds: ignored };
  const closing: (() => void)[] = [];
  const opened: string[] = [];
  const openDialog = async (options: DialogOptions) => {
    screens.push(options.component);
    opened.push(options.id ?? 'image');
    return { onDidDismiss: () => new Promise<void>((resolve) => closing.push(resolve)) };
  };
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
  const greetingService = TestBed.inject(GreetingService);
  const greet = () => greetingService.greet({ sentByAffiliate });
  greet();
  return { greet, opened, closeTop: () => closing.pop()?.() };
}

describe('the pop-ups at the start', () => {
  it('come one after the other, and once however often the client reloads', async () => {
    const { greet, opened, closeTop } = visit({});

    for (const expected of [
      ['cookies-modal'],
      ['cookies-modal', 'download-modal'],
      ['cookies-modal', 'download-modal', 'image'],
    ]) {
      await expect.poll(() => opened).toEqual(expected);
      if (expected.length < 3) greet();
      await Promise.resolve();
      expect(opened).toEqual(expected);
      closeTop();
    }
  });

  it.each([
    { name: 'in the app', visitor: { native: true }, first: 'image' },
    { name: 'in a browser', visitor: {}, first: 'cookies-modal' },
  ])('$name begin with $first', async ({ visitor, first }) => {
    const { opened } = visit(visitor);
    await expect.poll(() => opened).toEqual([first]);
  });

  it.each<{ name: string; visitor: Visitor; next: string }>([
    { name: 'never offered', visitor: {}, next: 'download-modal' },
    { name: 'downloaded', visitor: { stored: { downloadAppClicked: 'true' } }, next: 'image' },
    {
      name: 'refused within a day',
      visitor: { stored: { dateBannerClosed: String(Date.now() - 23 * hourMs) } },
      next: 'image',
    },
    {
      name: 'refused longer ago',
      visitor: { stored: { dateBannerClosed: String(Date.now() - 25 * hourMs) } },
      next: 'download-modal',
    },
    { name: 'sent by an affiliate', visitor: { sentByAffiliate: true }, next: 'image' },
  ])('app $name: $next follows the cookies', async ({ visitor, next }) => {
    const { opened, closeTop } = visit(visitor);
    await expect.poll(() => opened).toHaveLength(1);
    closeTop();
    await expect.poll(() => opened.at(1)).toBe(next);
  });

  it('leave out an ignored picture', async () => {
    const { opened } = visit({ native: true, ignored: '40#12' });
    await new Promise((resolve) => setTimeout(resolve));
    expect(opened).toEqual([]);
  });
});
