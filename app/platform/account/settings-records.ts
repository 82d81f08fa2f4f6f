/** What a device must not be told of. */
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
