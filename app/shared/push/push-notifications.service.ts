import { inject, Service } from '@angular/core';
import { firstValueFrom, Observable, ReplaySubject } from 'rxjs';
import { NativeBridge, PushAction, PushMessage } from '../../platform/native/native-bridge';

/** Messages and taps that arrive before somebody follows them. */
const keptMessages = 10;

/** The push messages of the phone. Browsers have none of this. */
@Service()
export class PushNotificationsService {
  private readonly nativeBridge = inject(NativeBridge);
  private readonly tokens = new ReplaySubject<string>(1);
  private readonly messages = new ReplaySubject<PushMessage>(keptMessages);
  private readonly tappedMessages = new ReplaySubject<PushAction>(keptMessages);

  async init(): Promise<void> {
    if (!(await this.requestPermission())) return;
    this.nativeBridge.pushMessages().subscribe(this.messages);
    this.nativeBridge.pushActions().subscribe(this.tappedMessages);
  }

  /** Asks the player only when he has not answered yet, and registers the phone when he agrees. */
  async requestPermission(): Promise<boolean> {
    const isGranted =
      (await this.isPermitted()) || (await this.nativeBridge.requestPushPermission()) === 'granted';
    if (!isGranted) return false;
    this.nativeBridge.pushTokens().subscribe(this.tokens);
    this.nativeBridge
      .pushRegistrationErrors()
      .subscribe((error) => console.error(`Error on registration: ${JSON.stringify(error)}`));
    await this.nativeBridge.registerPush();
    return true;
  }

  async isPermitted(): Promise<boolean> {
    return (await this.nativeBridge.checkPushPermission()) === 'granted';
  }

  /** Waits until the phone has a token. */
  getTokenAsPromise(): Promise<string> {
    return firstValueFrom(this.tokens);
  }

  onMessage(): Observable<PushMessage> {
    return this.messages.asObservable();
  }

  onTappedMessage(): Observable<PushAction> {
    return this.tappedMessages.asObservable();
  }
}
