import { inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { TabletPrepaymentCountdownComponent } from './tablet-prepayment-countdown.component';

describe('the countdown of a cash-out offer', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  const start = (milliseconds?: number) => {
    TestBed.configureTestingModule({ providers: [provideTranslateService()] });
    const ended = vi.fn();
    const date = milliseconds === undefined ? undefined : Date.now() + milliseconds;
    const fixture = TestBed.createComponent(TabletPrepaymentCountdownComponent, {
      bindings: [inputBinding('date', () => date), outputBinding('cashoutTimeout', ended)],
    });
    const textAfter = async (seconds: number) => {
      await vi.advanceTimersByTimeAsync(seconds * 1000 + 20);
      return (fixture.nativeElement as HTMLElement).textContent.trim();
    };
    return { ended, textAfter };
  };

  it('shows the seconds and emits its end once', async () => {
    const { ended, textAfter } = start(20_400);

    expect(await textAfter(0)).toBe('20s');
    expect(await textAfter(20)).toBe('0s');
    expect(ended).not.toHaveBeenCalled();
    await textAfter(10);
    expect(ended).toHaveBeenCalledOnce();
  });

  it('ends at once when the time has passed, and never without a time', async () => {
    const over = start(-5000);
    await over.textAfter(0);
    expect(over.ended).toHaveBeenCalledOnce();

    TestBed.resetTestingModule();
    const endless = start();
    expect(await endless.textAfter(60)).toBe('');
    expect(endless.ended).not.toHaveBeenCalled();
  });
});
