import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import type { BannerEntry } from '../../platform/content/banner-image';
import { TerminalPageToken } from '../kiosk/terminal-page-token';
import { NavService } from '../links/nav.service';
import { BannerHelperService } from './banner-helper.service';
import { GameLauncherToken } from './game-launcher-token';

const game = { provider: 'P', gid: 7, gameName: 'Sky Rush', demoAvailable: true };

class Launcher {
  start = vi.fn();
}

const findTerminalPage = (link: string) => (link === 'sr/ponuda' ? '/sr/kiosk/ponuda' : undefined);

async function follow(banner: object, isPlayer = false, isTerminal = false): Promise<string[]> {
  const opened: string[] = [];
  const note = (place: string) => async (address: string) =>
    void opened.push(`${place} ${address}`);
  TestBed.configureTestingModule({
    providers: [
      { provide: Router, useValue: { navigateByUrl: note('page') } },
      { provide: GameLauncherToken, useValue: async () => Launcher },
      { provide: Launcher, useValue: { start: note('game') } },
      { provide: AuthStateService, useValue: { isAuthenticated: () => isPlayer } },
      { provide: TerminalPageToken, useValue: isTerminal ? findTerminalPage : null },
      {
        provide: NavService,
        useValue: { openLink: (link: string, place: string) => note(place)(link) },
      },
    ],
  });
  const { casinoGame, ...iImage } = banner as Record<string, unknown>;
  await TestBed.inject(BannerHelperService).imageClicked({ iImage, casinoGame } as BannerEntry);
  return opened;
}

it.each([
  {
    name: 'the browser without a target',
    banner: { externalLink: 'https://a.example', target: '' },
    opened: 'browser https://a.example',
  },
  {
    name: 'a frame',
    banner: { externalLink: 'https://a.example', target: 'POP_UP' },
    opened: 'modal https://a.example',
  },
  {
    name: 'a page',
    banner: { externalLink: 'sr/ponuda/top-offer', target: 'INTERNAL' },
    opened: 'app sr/ponuda/top-offer',
  },
  {
    name: 'its link rather than its game',
    banner: { externalLink: 'https://a.example', casinoGame: game },
    opened: 'browser https://a.example',
  },
])('a banner leads to $name', async ({ banner, opened }) => {
  expect(await follow(banner)).toEqual([opened]);
});

it('a banner leads visitors only to games that can be played for fun', async () => {
  const forMoney = { casinoGame: { ...game, demoAvailable: false } };
  expect(await follow(forMoney)).toEqual([]);
  TestBed.resetTestingModule();
  expect(await follow(forMoney, true)).toHaveLength(1);
  TestBed.resetTestingModule();
  expect(await follow({ casinoGame: game })).toHaveLength(1);
  TestBed.resetTestingModule();
  expect(await follow({})).toEqual([]);
});

it('a banner on a betting-shop terminal leads only to its own pages', async () => {
  const forms = [
    { externalLink: 'sr/ponuda', target: 'INTERNAL' },
    { externalLink: 'https://a.example', target: 'EXTERNAL' },
    { casinoGame: game },
  ];
  const opened = [];
  for (const banner of forms) {
    opened.push(...(await follow(banner, true, true)));
    TestBed.resetTestingModule();
  }
  expect(opened).toEqual(['page /sr/kiosk/ponuda']);
});
