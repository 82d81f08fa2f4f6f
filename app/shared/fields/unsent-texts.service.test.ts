import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { CurrentPlayerService } from '../../platform/base/session/current-player.service';
import { providePlatform } from '../../platform/platform.fixture';
import { UnsentTextsService } from './unsent-texts.service';

it.each([
  { next: 'he himself', uuid: 'ana', text: '750' },
  { next: 'another player', uuid: 'boris', text: undefined },
  { next: 'a player who is not known yet', uuid: undefined, text: undefined },
])('after the end of a session, $next finds the text "$text" in the field', ({ uuid, text }) => {
  TestBed.configureTestingModule({ providers: providePlatform() });
  const player = TestBed.inject(CurrentPlayerService).uuid;
  const unsentTextsService = TestBed.inject(UnsentTextsService);
  const closings: (() => void)[] = [];
  const destroyRef = { onDestroy: (close: () => void) => closings.push(close) };
  /** Returns what stands in the field. */
  const open = () =>
    unsentTextsService.restore('amount', destroyRef as unknown as DestroyRef, () => '750');
  player.publish('ana');
  open();
  closings[0]();
  player.publish(undefined);

  player.publish(uuid);

  expect(open()).toBe(text);
});
