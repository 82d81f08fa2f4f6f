import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { firstValueFrom, Subject } from 'rxjs';
import { DialogService } from './dialog.service';
import { PathDialogService } from './path-dialog.service';

class FakeDialog extends EventTarget {
  private readonly willDismiss = new Subject<void>();
  readonly present = vi.fn(async () => undefined);
  readonly dismiss = vi.fn(async () => undefined);

  onWillDismiss(): Promise<void> {
    return firstValueFrom(this.willDismiss);
  }

  /** The kit reports that a dialog has closed some time after `dismiss` was called. */
  async close(): Promise<void> {
    this.willDismiss.next();
    await Promise.resolve();
  }
}

async function setUp() {
  const dialogs: FakeDialog[] = [];
  const dialogService = {
    createDialog: async () => {
      const dialog = new FakeDialog();
      dialogs.push(dialog);
      return dialog;
    },
    getTopDialog: async () => dialogs.at(-2),
    isInTime: () => true,
  };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([{ path: '**', children: [] }]),
      { provide: DialogService, useValue: dialogService },
    ],
  });
  const service = TestBed.inject(PathDialogService);
  const router = TestBed.inject(Router);
  router.setUpLocationChangeListener();
  await router.navigateByUrl('/sr/ponuda?a=1');
  const open = (path: string) => service.open(path, { component: FakeDialog });
  return { dialogs, open, router, address: () => TestBed.inject(Location).path() };
}

describe('PathDialogService', () => {
  it('shows the path of the dialog, then that of the screen again', async () => {
    const { dialogs, open, address } = await setUp();

    await open('sr/prijava');
    expect(address()).toBe('/sr/prijava');

    await dialogs[0].close();
    expect(address()).toBe('/sr/ponuda?a=1');
  });

  it('keeps the address of the new dialog when the old one closes late', async () => {
    const { dialogs, open, address } = await setUp();

    await open('sr/registracija');
    await open('sr/prijava');
    expect(dialogs[0].dismiss).toHaveBeenCalledOnce();
    await dialogs[0].close();

    expect(address()).toBe('/sr/prijava');
  });

  it('opens one dialog for a double tap', async () => {
    const { dialogs, open } = await setUp();

    await Promise.all([open('sr/prijava'), open('sr/prijava')]);

    expect(dialogs).toHaveLength(1);
  });

  it('leaves no entry in the history when another page opens behind the dialog', async () => {
    const { dialogs, open, router, address } = await setUp();
    await open('sr/prijava');

    await router.navigateByUrl('/sr/uzivo');
    await dialogs[0].close();
    expect(address()).toBe('/sr/uzivo');

    TestBed.inject(Location).back();
    await vi.waitFor(() => expect(address()).toBe('/sr/ponuda?a=1'));
  });

  it('gives the dialog a step of its own on the way back', async () => {
    const { dialogs, open, router, address } = await setUp();
    await router.navigateByUrl('/sr/uzivo');
    await open('sr/prijava');

    TestBed.inject(Location).back();
    await vi.waitFor(() => expect(address()).toBe('/sr/uzivo'));
    await dialogs[0].close();
    expect([address(), router.url]).toEqual(['/sr/uzivo', '/sr/uzivo']);

    TestBed.inject(Location).back();
    await vi.waitFor(() => expect(router.url).toBe('/sr/ponuda?a=1'));
  });
});
