import type { FlagName, SwitchName } from '../../platform/base/configuration/settings.ts';

/** Social networks, each with the setting that holds the address of the operator's page there. */
export const socialNetworks = [
  { name: 'Facebook', setting: 'externalLinks.facebook', icon: 'icon-icon-facebook' },
  { name: 'Instagram', setting: 'externalLinks.instagram', icon: 'icon-icon-instagram' },
  { name: 'Twitter', setting: 'externalLink.twitter', icon: 'icon-icon-twitter' },
  { name: 'TikTok', setting: 'externalLink.tiktok', icon: 'icon-icon-tiktok' },
  { name: 'YouTube', setting: 'externalLinks.youtube', icon: 'icon-icon-youtube' },
  { name: 'Linkedin', setting: 'externalLink.linkedin', icon: 'icon-icon-linkedin' },
] as const;

export interface PaymentMark {
  name: string;
  /** Name of the picture in the folder of payment marks. */
  picture: string;
  logoClass: string;
  linkClass?: string;
  /** Key of the linked page in `logoLinks`. Some marks have no link. */
  link?: string;
}

/**
 * The operator lists his payment methods in a text. A mark is shown when its token appears there, or when its
 * setting is "true".
 */
export const paymentMarks: (PaymentMark & { token: string; setting?: FlagName | SwitchName })[] = [
  {
    token: 'visacard',
    name: 'Visa',
    picture: 'visa',
    logoClass: 'footer-payment-card-visa',
    link: 'visacard',
  },
  {
    token: 'mastercard',
    name: 'Mastercard',
    picture: 'mastercard',
    logoClass: 'footer-payment-card-mastercard',
    link: 'mastercard',
  },
  {
    token: 'ipay',
    setting: 'OVIX_ENABLE_IPAY',
    name: 'iPay',
    picture: 'ipay',
    logoClass: 'footer-payment-card-ipay',
    link: 'ipay',
  },
  {
    token: 'mastercard',
    name: 'Maestro',
    picture: 'maestro',
    logoClass: 'footer-payment-card-maestro',
    link: 'mastercard',
  },
  {
    token: 'dinacard',
    name: 'DinaCard',
    picture: 'dinacard',
    logoClass: 'footer-payment-card-dina',
    link: 'dinacard',
  },
  {
    token: 'ips',
    setting: 'enableIPSpayment',
    name: 'IPS',
    picture: 'ips',
    logoClass: 'footer-payment-card-ips',
  },
  {
    token: 'otpbanka',
    name: 'OTP banka',
    picture: 'otp-bank',
    logoClass: 'footer-payment-card-otp-bank',
    linkClass: 'payment--otp-bank',
    link: 'otpbanka',
  },
  {
    token: 'allsecure',
    name: 'AllSecure',
    picture: 'allsecure',
    logoClass: 'footer-payment-card-allsecure',
    linkClass: 'payment--allsecure',
    link: 'allsecure',
  },
];

/** On the desktop they are shown when the operator accepts cards. */
export const cardSecurityMarks: (PaymentMark & { token: string })[] = [
  {
    token: 'visacard-verified',
    name: 'Verified by Visa',
    picture: 'verified-by-visa',
    logoClass: 'footer-payment-verified-by-visa-card',
    link: 'visacard-verified',
  },
  {
    token: 'mastercard-secure',
    name: 'Mastercard SecureCode',
    picture: 'mastercard-secure',
    logoClass: 'footer-payment-card-mastercard-secure',
    link: 'mastercard-secure',
  },
];
