import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import type { JackpotWinEvent } from '../../platform/casino/jackpot-records';
import { JackpotService } from '../../platform/casino/jackpot.service';
import { type DialogOptions, DialogService } from '../../shared/dialogs/dialog.service';
import { UtilsService } from '../../shared/platform-checks/utils.service';
import { JackpotNotificationsService } from './jackpot-notifications.service';

const closingMs = 200;

it('shows one congratulation at a time, each for 8 seconds, however fast the wins come', async () => {
  vi.useFakeTimers();
  const wins = new Subject<JackpotWinEvent>();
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
      { provide: JackpotService, useValue: { getWiningJackpotSubject: () => wins } },
      { provide: DialogService, useValue: { openDialog } },
      { provide: UtilsService, useValue: { isFullScreen: () => null } },
    ],
  });
  TestBed.inject(JackpotNotificationsService).initializeJpNotifications();
  const win = async (key: string, waitMs: number) => {
    wins.next({ key, winningYou: true } as JackpotWinEvent);
    await vi.advanceTimersByTimeAsync(waitMs);
  };

  await win('BRONZE', 1000);
  await win('SILVER', closingMs / 2);
  await win('GOLD', 7000);
  expect([...open]).toEqual(['GOLD']);
  await vi.advanceTimersByTimeAsync(2000);
  expect([...open]).toEqual([]);
});
