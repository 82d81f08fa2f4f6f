/** Messages that the player has switched off for a device. */
export interface NotificationSettings {
  bettingDisabled: boolean;
  depositsDisabled: boolean;
  resultsDisabled: boolean;
}

/** Consents to promotional messages. */
export interface PromotionConsents {
  /** As push messages on his devices. */
  ft_pushNotification_enabled: boolean;
  /** On the pages of the client. */
  ft_siteNotification_enabled: boolean;
}

export interface FastTrackConsent {
  /** The name of the consent. The client reads "ft_pushNotification_enabled". */
  type: string;
  /** The player has agreed. */
  optedId: boolean;
}

/** Ways in which the player lets the operator reach him. */
export const contactConsents = [
  'smsNotification',
  'emailNotification',
  'acceptPhoneCalls',
] as const;
export type ContactConsent = (typeof contactConsents)[number];
