import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { provideTranslateService } from '@ngx-translate/core';
import { HomeNavigationToken } from '../../../platform/base/page/home-navigation';
import { DefaultModalComponent } from './default-modal.component';

async function showDialog(inputs: Record<string, unknown>) {
  const dismiss = vi.fn();
  const dialog = Object.assign(document.createElement('ion-modal'), { dismiss });
  const goHome = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: IonModalToken, useValue: dialog },
      { provide: HomeNavigationToken, useValue: { goHome } },
    ],
  });
  const fixture = TestBed.createComponent(DefaultModalComponent);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const press = (selector: string) => element.querySelector<HTMLElement>(selector)!.click();
  return { element, press, dismiss, goHome };
}

describe('DefaultModalComponent', () => {
  it.each([
    { backToHome: false, navigations: 0 },
    { backToHome: true, navigations: 1 },
  ])('confirms, with the way home $backToHome', async ({ backToHome, navigations }) => {
    const { press, dismiss, goHome } = await showDialog({ backToHome });

    press('.btn--main');

    expect(dismiss).toHaveBeenCalledExactlyOnceWith({ confirm: true });
    expect(goHome).toHaveBeenCalledTimes(navigations);
  });

  it('closes without a result', async () => {
    const { press, dismiss } = await showDialog({ backToHome: true });

    press('[aria-label="global.close"]');

    expect(dismiss).toHaveBeenCalledExactlyOnceWith(undefined);
  });

  it('shows a text from the server as plain text', async () => {
    const { element } = await showDialog({ message: 'One<br>two <img src=x onerror=steal()>' });

    expect(element.querySelector('p')!.textContent).toBe('One\ntwo <img src=x onerror=steal()>');
  });
});
