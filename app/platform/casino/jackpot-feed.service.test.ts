import { computed } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { providePlatform } from '../platform.fixture';
import { EgtJackpotService } from './egt-jackpot.service';
import { FaziJackpotService } from './fazi-jackpot.service';
import { JackpotFeedService } from './jackpot-feed.service';
import type { JackpotState } from './jackpot-records';

it('tells that a jackpot runs without a change for each new amount: banners would begin anew', () => {
  TestBed.configureTestingModule({ providers: [providePlatform()] });
  const { state } = TestBed.inject(JackpotFeedService);
  const egt = TestBed.inject(EgtJackpotService);
  const fazi = TestBed.inject(FaziJackpotService);
  const banners = computed(() => [egt.isEgtJackpotActive(), fazi.isFaziJackpotActive()]);
  const tell = (JackpotValue: number) =>
    state.publish({ egt: {}, fazi: [{ JackpotType: 'Gold', JackpotValue }] } as JackpotState);

  expect(banners()).toEqual([false, false]);
  tell(1);
  const first = banners();
  expect(first).toEqual([true, true]);
  tell(2);
  expect(banners()).toBe(first);
});
