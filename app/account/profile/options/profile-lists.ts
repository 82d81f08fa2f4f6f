import type { GiftState } from '../../../platform/account/gift-records';
import { isSwitchedOn } from '../../../platform/base/configuration/settings';
import { offersWithdrawals } from '../../../platform/payments/withdrawal-switches';
import type { ProfileList, ProfileOption } from '../../../shared/option-list/profile-option';

/** What decides which account pages a player gets. */
export interface AccountFacts {
  /** Undefined until the player's record has arrived. */
  registrationStatus: number | null | undefined;
  canSelfExclude: boolean;
  unreadNotifications: number;
}

/** What decides which options a player gets. */
export interface ProfileFacts extends AccountFacts {
  isPaused: boolean;
  gifts: GiftState;
  unreadMessages: number;
  hasInbox: boolean;
  hasReferrals: boolean;
}

type Row = ProfileOption | false;

const history: Row = {
  text: 'pio-profile-history',
  icon: 'icon-history',
  route: 'TICKET_HISTORY',
};
const details: Row = {
  text: 'pio-account-user-details',
  icon: 'icon-account',
  route: 'PROFILE_DETAILS',
};
const notifications = ({ unreadNotifications }: AccountFacts): Row => ({
  text: 'pio-account-notifications',
  icon: 'icon-bell',
  route: 'PROFILE_NOTIFICATIONS',
  unread: unreadNotifications,
});
/** What the column beside the account pages and the phone's menu of them have in common. */
const accountPages = (facts: AccountFacts): Row[] => [
  details,
  !facts.registrationStatus && {
    text: 'pio-account-identity',
    icon: 'icon-identity',
    route: 'PROFILE_IDENTITY_VERIFICATION',
  },
  { text: 'profile_menu.limits', icon: 'icon-limits', route: 'PROFILE_LIMITS' },
  facts.canSelfExclude &&
    !facts.registrationStatus && {
      text: 'self_excluded.title',
      icon: 'icon-self-exclusion',
      route: 'SELF_EXCLUDE',
    },
  notifications(facts),
];
/** Nothing may draw a player back who takes a break from play. */
const referral = ({ hasReferrals, isPaused }: ProfileFacts): Row =>
  hasReferrals &&
  !isPaused && {
    text: 'gather_the_team',
    icon: 'icon-referral',
    route: 'BET_REFERRAL',
    isNew: true,
  };

const lists: Record<ProfileList, (facts: ProfileFacts) => Row[]> = {
  phone: (facts) => [
    { text: 'pio-profile-bank--deposit', icon: 'icon-bank-circle', route: 'USER_BANK' },
    history,
    facts.hasInbox && {
      text: 'profile_menu.messages',
      icon: 'icon-message',
      unread: facts.unreadMessages,
    },
    notifications(facts),
    { text: 'pio-profile-user-account', icon: 'icon-profile--dark', route: 'USER_ACCOUNT' },
    { text: 'pio-profile-settings', icon: 'icon-settings', route: 'USER_SETTINGS' },
    referral(facts),
  ],
  popover: () => [
    details,
    { text: 'profile_menu.played_tickets', icon: 'icon-ticket', route: 'TICKET_HISTORY' },
  ],
  'profile-bank': ({ isPaused }) => [
    { text: 'global.payin', icon: 'icon-wallet', route: 'BANK_PAYIN', isDisabled: isPaused },
    // The same page sends money to other players.
    (offersWithdrawals() || isSwitchedOn('OVIX_TRANSFER_ENABLE')) && {
      text: 'global.withdraw',
      icon: 'icon-wallet-payout',
      route: 'BANK_PAYOUT',
    },
    history,
  ],
  'user-account': (facts) => [
    ...accountPages(facts),
    referral(facts),
    // The operator tells of gifts last, and nothing below them may move then.
    facts.gifts.count > 0 && {
      text: 'gifts.title',
      icon: facts.gifts.active ? 'icon-gift-open' : 'icon-gift',
      route: 'PROFILE_GIFTS',
    },
  ],
};

export function profileOptions(list: ProfileList, facts: ProfileFacts): ProfileOption[] {
  return lists[list](facts).filter((row) => row !== false);
}

/** The phone's menu of the account pages. */
export function accountMenu(facts: AccountFacts): ProfileOption[] {
  const password: Row = {
    text: 'router.profile.changePassword',
    icon: 'icon-lock',
    route: 'CHANGE_PASSWORD',
  };
  return [...accountPages(facts), password].filter((row) => row !== false);
}
