import { Injector } from '@angular/core';
import { FcmService } from '../../shared/push/fcm.service';
import { PushMessageService } from './push-message.service';

/** Registers the device for push messages, and follows them from then on. */
export async function startPush(injector: Injector): Promise<void> {
  injector.get(PushMessageService).listen();
  await injector.get(FcmService).onNotificationsInit();
}
