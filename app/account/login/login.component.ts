/*
 * Collects name and password, hands them to LoginService and learns the outcome from that
 * service's observables, not from the awaited call. signIn marks the dialog as busy; a reported
 * error releases it again, and a finished login, here or elsewhere, dismisses the modal. Password
 * reset and activation mail take the place of this dialog.
 */
import { Component, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { Router } from '@angular/router';
import { IonModalToken } from '@ionic/angular/ion-modal-token';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, merge } from 'rxjs';
import { AuthError, LoginService } from '../../platform/account/login.service';
import { AuthStateService } from '../../platform/base/session/auth-state.service';
import { DialogTitleComponent } from '../../shared/dialogs/dialog-title/dialog-title.component';
import { DialogOptions, DialogService } from '../../shared/dialogs/dialog.service';
import { FirstFieldDirective } from '../../shared/dialogs/first-field.directive';
import { HelpRowComponent } from '../../shared/dialogs/help-row/help-row.component';
import { ServerTextDirective } from '../../shared/markup/server-text.directive';
import { PlatformService } from '../../shared/platform-checks/platform.service';
import { LoginHandlerService } from '../../shared/player/login-handler.service';
import { devicePushToken, PushMessagesToken } from '../../shared/push-messages';
import { deepestRoute } from '../../shared/routes/deepest-route';
import { ShowPasswordComponent } from './show-password/show-password.component';

/** Where players enter name and password. It closes itself when they are in. */
@Component({
  selector: 'tq-login',
  templateUrl: './login.component.html',
  styleUrl: './login.component.css',
  imports: [
    DialogTitleComponent,
    FirstFieldDirective,
    HelpRowComponent,
    ReactiveFormsModule,
    ServerTextDirective,
    ShowPasswordComponent,
    TranslatePipe,
  ],
})
export class LoginComponent {
  private readonly dialog = inject(IonModalToken);
  private readonly loginService = inject(LoginService);
  private readonly loginHandlerService = inject(LoginHandlerService);
  private readonly dialogService = inject(DialogService);
  private readonly platformService = inject(PlatformService);
  private readonly pushMessages = inject(PushMessagesToken);
  /** A tapped notification opens the login with the ids of its ticket in the address. */
  private readonly ticket = deepestRoute(inject(Router)).params;

  /** Path to open after the login in place of the start page. */
  readonly redirectUrl = input('');

  /**
   * Both texts start empty, so the form is invalid until each is filled in. rememberMe has no
   * validator and travels along as false when untouched.
   */
  protected readonly form = inject(NonNullableFormBuilder).group({
    username: ['', Validators.required],
    password: ['', Validators.required],
    rememberMe: [false],
  });
  /**
   * Set while a login runs. Success does not take it back, because the dialog closes then.
   */
  protected readonly busy = signal(false);
  /** Why the activation mail is offered again. */
  protected readonly resendMessage = signal<string | null>(null);

  /**
   * The subscriptions stand here because takeUntilDestroyed without an argument needs the
   * injection context, and because they must exist before the first signIn.
   */
  constructor() {
    this.loginService
      .authErrorObservable()
      .pipe(takeUntilDestroyed())
      .subscribe((error) => this.refuse(error));
    const authStateService = inject(AuthStateService);
    // The state is read at the moment of the event: a change that leaves nobody logged in must not
    // close the dialog.
    const loggedInElsewhere = authStateService.changedOutside.pipe(
      filter(() => authStateService.isAuthenticated()),
    );
    merge(this.loginService.authProcessFinishedObservable(), loggedInElsewhere)
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.dialog.dismiss());
    // Hangs on the modal itself, so closeLogin runs however the dialog is closed, also when
    // replaceBy dismisses it.
    void this.dialog.onWillDismiss().then(() => this.loginService.closeLogin());
  }

  protected async signIn(): Promise<void> {
    if (this.busy() || this.form.invalid) return;
    // Set before the first await. A second tap while the push token is still being fetched then
    // ends at the check above.
    this.busy.set(true);
    const pushToken = await devicePushToken(this.pushMessages);
    await this.loginService.authenticate(
      this.form.getRawValue(),
      this.ticket['ticketUuid'] as string | undefined,
      this.ticket['userUuid'] as string | undefined,
      pushToken,
      this.platformService.isApplication(),
      this.redirectUrl(),
    );
  }

  protected resetPassword(): void {
    this.replaceBy({
      component: import('./reset-password.component').then((file) => file.ResetPasswordComponent),
      cssClass: 'custom-modal login custom-modal-reset-password',
    });
  }

  /**
   * Passes on whatever stands in the name field as the email, without checking that it is an
   * address.
   */
  protected resendActivationMail(): void {
    this.replaceBy({
      component: import('../registration/user-resend-activation-page.component').then(
        (file) => file.UserResendActivationPageComponent,
      ),
      componentProps: { email: this.form.getRawValue().username },
      cssClass: 'custom-modal',
      backdropDismiss: false,
    });
  }

  protected register(): void {
    void this.loginHandlerService.openRegistrationModal();
  }

  /**
   * Neither call is awaited, so the next dialog starts to open while this one is still closing.
   */
  private replaceBy(options: DialogOptions): void {
    void this.dialog.dismiss();
    void this.dialogService.openDialog(options);
  }

  /**
   * Each error makes the form usable again; status '1' additionally fills resendMessage.
   */
  private refuse({ errorStatus, message }: AuthError): void {
    this.busy.set(false);
    if (errorStatus === '1') this.resendMessage.set(message);
  }
}
