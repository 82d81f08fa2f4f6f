import { TestBed } from '@angular/core/testing';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { provideTranslateService } from '@ngx-translate/core';
import { NEVER, Observable, of, Subject, throwError } from 'rxjs';
import { UserService } from '../../../platform/account/user.service';
import { GlobalConfig, StartPage } from '../../../platform/base/configuration/global-config';
import { ViewTypeService } from '../../../platform/base/page/view-type.service';
import { AuthStateService } from '../../../platform/base/session/auth-state.service';
import { StateValue } from '../../../platform/base/state/state-value';
import type { LobbyInfoMap } from '../../../platform/casino/lobby-info';
import { LobbyService } from '../../../platform/casino/lobby.service';
import { FaceService } from '../../../platform/start-up/face.service';
import { DialogService } from '../../../shared/dialogs/dialog.service';
import { ModalsHelperService } from '../../../shared/dialogs/modals-helper.service';
import { HomePageSelectionComponent } from './home-page-selection.component';

const success = { title: 'Done', message: 'Welcome', backToHome: true, showCheckMark: true };

const lobbies: LobbyInfoMap = new Map(
  (['classic', 'virtual'] as const).map((implementationName, index) => {
    const code = String(index);
    return [code, { code, name: code, implementationName }];
  }),
);

/** Opens the form for a player who starts with the live offer and has the light theme. */
async function openForm(type: string, answer: Observable<unknown> = of({})) {
  GlobalConfig.homePageConfig = 'LIVE';
  const light = new StateValue(true);
  const save = vi.fn((_page?: StartPage) => answer);
  const dismiss = vi.fn(async () => true);
  const openAlert = vi.fn(async () => undefined);
  const openDefaultModal = vi.fn(async () => undefined);
  const fakes = new Map<unknown, object>([
    [IonModalToken, { dismiss }],
    [AuthStateService, { ended: NEVER, isAuthenticated: () => true }],
    [UserService, { updateAndSaveUserWithHomePage: save }],
    [
      FaceService,
      {
        backgroundTheme: light.get(),
        getBackgroundThemeFavSubject: () => light.changes,
        addOrRemoveBackgroundThemeFavorite: (chosen: boolean) => light.publish(chosen),
      },
    ],
    [ViewTypeService, { isViewTypeDesktop: () => true }],
    [LobbyService, { getILobbiesInfo: () => of(lobbies) }],
    [DialogService, { openAlert }],
    [ModalsHelperService, { openDefaultModal }],
  ]);
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      ...[...fakes].map(([provide, useValue]) => ({ provide, useValue })),
    ],
  });
  const fixture = TestBed.createComponent(HomePageSelectionComponent);
  fixture.componentRef.setInput('type', type);
  fixture.componentRef.setInput('dataForModal', success);
  await fixture.whenStable();
  const buttons = () => [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
  const tap = async (text: string) => {
    const named = buttons().find((button) => button.outerHTML.includes(text));
    named!.click();
    await fixture.whenStable();
  };
  const chosen = () =>
    buttons()
      .filter((button) => button.ariaPressed === 'true')
      .map((button) => button.textContent.trim());
  const offered = () => buttons().map((button) => button.textContent.trim());
  return { tap, chosen, offered, light, save, dismiss, openAlert, openDefaultModal };
}

describe('HomePageSelectionComponent', () => {
  beforeEach(() => (GlobalConfig.parameterValueMap = { OVIX_TOURNAMENT_IDS: { value: '7' } }));
  afterEach(() => {
    GlobalConfig.homePageConfig = undefined;
    GlobalConfig.parameterValueMap = {};
  });

  it('offers only pages that the operator has', async () => {
    GlobalConfig.parameterValueMap = {};
    const { offered } = await openForm('finish-registration');

    expect(offered().slice(0, 5)).toEqual([
      'header.main_menu_bets',
      'global.live',
      'header.main_menu_casino',
      'header.main_menu_virtual_betting',
      'theme.light',
    ]);
  });

  it.each<{ name: string; taps: string[]; saves: unknown[][] }>([
    { name: 'nothing when nothing has changed', taps: [], saves: [] },
    { name: 'another start page', taps: ['tournament_title'], saves: [['TOURNAMENTS']] },
    { name: 'none after a second tap', taps: ['global.live'], saves: [[undefined]] },
  ])('stores $name', async ({ taps, saves }) => {
    const { tap, save, dismiss } = await openForm('favorite-game');

    for (const text of [...taps, 'global.confirm']) await tap(text);

    expect(save.mock.calls).toEqual(saves);
    expect(dismiss).toHaveBeenCalledOnce();
  });

  it.each([
    { button: 'global.close', keepsDark: false },
    { button: 'global.confirm', keepsDark: true },
  ])('changes the theme at once; $button keeps it: $keepsDark', async ({ button, keepsDark }) => {
    const { tap, light } = await openForm('favorite-game');

    await tap('theme.dark');
    expect(light.get()).toBe(false);
    await tap(button);

    expect(light.get()).toBe(!keepsDark);
  });

  it('keeps the choice when it could not be stored, and says so', async () => {
    const failure = throwError(() => new Error('offline'));
    const { tap, chosen, dismiss, openAlert } = await openForm('favorite-game', failure);

    await tap('tournament_title');
    await tap('global.confirm');

    expect(openAlert).toHaveBeenCalledOnce();
    expect(dismiss).not.toHaveBeenCalled();
    expect(chosen()).toEqual(['tournament_title', 'theme.light']);
  });

  it.each([
    { button: 'skip_registration', saved: 0 },
    { button: 'title.finish_registration', saved: 1 },
  ])('ends the registration with its message after $button', async ({ button, saved }) => {
    const { tap, save, dismiss, openDefaultModal } = await openForm('finish-registration');

    await tap(button);

    expect(save).toHaveBeenCalledTimes(saved);
    expect(dismiss).toHaveBeenCalledOnce();
    expect(openDefaultModal.mock.calls).toEqual([['Done', 'Welcome', true, undefined, true]]);
  });

  it('sends one request for a double tap, and the player need not wait for it', async () => {
    const saved = new Subject();
    const { tap, save, openDefaultModal } = await openForm('finish-registration', saved);

    await tap('title.finish_registration');
    // The button now shows that it waits.
    await tap('global.please_wait');
    await tap('skip_registration');
    saved.next({});

    expect(save).toHaveBeenCalledOnce();
    expect(openDefaultModal).toHaveBeenCalledOnce();
  });
});
