import { DestroyRef, Directive, ElementRef, inject } from '@angular/core';
import { take } from 'rxjs';
import { UserProfileService } from '../../../shared/player/user-profile.service';

/**
 * The CRM's script writes the number of unread messages into this element, and offers no
 * other way to learn it.
 */
@Directive({ selector: '[tqInboxBadge]' })
export class InboxBadgeDirective {
  constructor() {
    const badge = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const userProfileService = inject(UserProfileService);
    // The script writes again only when the number changes, so a new header has to show
    // the last known number.
    userProfileService
      .getFTNotificationsAsObs()
      .pipe(take(1))
      .subscribe((unread) => (badge.textContent = String(unread)));
    const observer = new MutationObserver(() =>
      userProfileService.publishFTNotifications(Number(badge.textContent) || 0),
    );
    observer.observe(badge, { characterData: true, childList: true, subtree: true });
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}
