import { Component, input, output, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MethodScreenComponent } from './method-screen.component';
import { screensOf } from './method-screen';

interface Page {
  maxAmount: number;
  paid: (amount: number) => void;
}
const screen = screensOf<Page>();

@Component({ template: '<button (click)="paid.emit(maxAmount())">{{ maxAmount() }}</button>' })
class LimitScreen {
  readonly maxAmount = input(0);
  readonly paid = output<number>();
}

@Component({ template: '' })
class MisspeltInput {
  readonly maxAmout = input(0);
}

@Component({ template: '' })
class OtherInput {
  readonly maxAmount = input('');
}

@Component({ template: '' })
class MisspeltOutput {
  readonly payed = output<number>();
}

it('fills the inputs of a screen and hears its outputs, also after the page has changed', async () => {
  const paid = vi.fn();
  const page = signal<Page>({ maxAmount: 100, paid });
  const fixture = TestBed.createComponent(MethodScreenComponent<Page>);
  fixture.componentRef.setInput(
    'screen',
    screen(() => Promise.resolve(LimitScreen)),
  );
  fixture.componentRef.setInput('page', page());
  await fixture.whenStable();
  fixture.componentRef.setInput('page', { maxAmount: 200, paid });
  await fixture.whenStable();

  (fixture.nativeElement as HTMLElement).querySelector('button')!.click();

  expect(paid).toHaveBeenCalledExactlyOnceWith(200);
});

// `npm run types` fails when one of these lines compiles.
// @ts-expect-error the page does not know the name of the input
screen(() => Promise.resolve(MisspeltInput));
// @ts-expect-error the page gives a number
screen(() => Promise.resolve(OtherInput));
// @ts-expect-error the page does not hear an output with this name
screen(() => Promise.resolve(MisspeltOutput));
