/** Messages that the player has switched off for a device. */
export interface NotificationSettings {
  bettingDisabled: boolean;
  depositsDisabled: boolean;
  resultsDisabled: boolean;
}

/** Consents to promotional messages. */
export interface PromotionConsents {
  ft_pushNotification_enabled: boolean;
  ft_siteNotification_enabled: boolean;
}

export interface FastTrackConsent {
  type: string;
  optedId: boolean;
}

/** Ways in which the player lets the operator reach him. */
export const contactConsents = [
  'smsNotification',
  'emailNotification',
  'acceptPhoneCalls',
] as const;
export type ContactConsent = (typeof contactConsents)[number];
