import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import type { JackpotWinEvent } from '../../platform/casino/jackpot-records';
import { JackpotService } from '../../platform/casino/jackpot.service';
import { type DialogOptions, DialogService } from '../../shared/dialogs/dialog.service';
import { UtilsService } from '../../shared/platform-checks/utils.service';
import { JackpotNotificationsService } from './jackpot-notifications.service';

const closingMs = 200;

/** `open` has the levels whose congratulations are open, `screen.full` what fills the screen. */
function listen() {
  vi.useFakeTimers();
  const wins = new Subject<JackpotWinEvent>();
  const screen: { full?: Element } = {};
  const open = new Set<unknown>();
  const openDialog = async ({ componentProps }: DialogOptions) => {
    const { key } = componentProps?.['jackpotEvent'] as JackpotWinEvent;
    open.add(key);
    const dismiss = async () => {
      await new Promise((resolve) => setTimeout(resolve, closingMs));
      open.delete(key);
    };
    return { dismiss } as unknown as HTMLIonModalElement;
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: JackpotService, useValue: { getWinningJackpotSubject: () => wins } },
      { provide: DialogService, useValue: { openDialog } },
      { provide: UtilsService, useValue: { isFullScreen: () => screen.full } },
    ],
  });
  const service = TestBed.inject(JackpotNotificationsService);
  service.initializeJpNotifications();
  const win = async (key: string, waitMs: number, data: object | null = { amount: 1 }) => {
    wins.next({ key, winningYou: true, data } as JackpotWinEvent);
    await vi.advanceTimersByTimeAsync(waitMs);
  };
  return { service, open, screen, win };
}

it('shows one congratulation at a time, each for 8 seconds, however fast the wins come', async () => {
  const { open, win } = listen();
  await win('BRONZE', 1000);
  await win('SILVER', closingMs / 2);
  await win('GOLD', 7000);
  expect([...open]).toEqual(['GOLD']);
  await vi.advanceTimersByTimeAsync(2000);
  expect([...open]).toEqual([]);
  await win('GOLD', 1000, null);
  expect([...open], 'without its amount').toEqual([]);
});

it('tells a win during a video as soon as the player can see it', async () => {
  const { service, open, screen, win } = listen();
  screen.full = document.body;
  await win('GOLD', 1000);
  const inGame: string[] = [];
  service.getJackpotWinEventObservable().subscribe(({ event }) => inGame.push(event.key));
  // The video has ended, and the game below it fills the screen.
  document.dispatchEvent(new Event('fullscreenchange'));
  await vi.advanceTimersByTimeAsync(1000);
  expect([inGame, [...open]]).toEqual([['GOLD'], []]);

  TestBed.resetTestingModule();
  const other = listen();
  other.screen.full = document.body;
  await other.win('SILVER', 1000);
  other.screen.full = undefined;
  document.dispatchEvent(new Event('fullscreenchange'));
  await vi.advanceTimersByTimeAsync(1000);
  expect([...other.open]).toEqual(['SILVER']);
});
