import { inject } from '@angular/core';
import { UserInfoService } from '../../platform/account/user-info.service';
import { SkyDeskChatService } from '../../platform/start-up/sky-desk-chat.service';

/** Loads the chat before the player opens it. Its staff see who writes to them. */
export function prepareChat(): void {
  const skyDeskChatService = inject(SkyDeskChatService);
  if (!skyDeskChatService.isEnabled()) return;
  skyDeskChatService.init();
  inject(UserInfoService)
    .getUserInfoSubs()
    .subscribe((player) => {
      const { code = '', email = '', firstname, lastname } = player ?? {};
      skyDeskChatService.setVisitorInfo(code, email, firstname ?? '', lastname ?? '');
    });
}
