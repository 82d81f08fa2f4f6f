import { shortBrandName } from '../../brand.ts';
import { picture } from '../start-up/pictures.ts';
import type { GrantedGift } from './gifts.ts';

/** "PARTNER" stands for the address of the outside providers. */
const giftPage = 'PARTNER/gift';
const partnerPage = `${giftPage}?gift={extGiftRef}&phone={phoneNumber}&first={firstName}&last={lastName}&city={city}`;

/** Gifts of every kind and in every state, in the order in which players see them. */
export const demoGifts = (now: number): GrantedGift[] => [
  {
    giftType: 'LD',
    name: { sr: 'Vikend bonus na uplatu', en: 'Weekend deposit bonus' },
    description: {
      sr: 'Izaberite jedan od tri bonusa na poslednju uplatu.',
      en: 'Choose one of three bonuses on your last deposit.',
    },
    targetUrl: giftPage,
    // He has paid in since then, so he can choose at once.
    time: now - 26 * 3_600_000,
    bonuses: [
      {
        id: 1,
        title: { sr: `50% kao ${shortBrandName} bonus`, en: `50% as ${shortBrandName} bonus` },
        bonusPercent: 50,
        maxBonus: 5000,
        accountType: 'FB',
      },
      {
        id: 2,
        title: { sr: '30% u novcu', en: '30% in cash' },
        bonusPercent: 30,
        maxBonus: 500,
      },
      {
        id: 3,
        title: { sr: '100% na uplatu od 5.000 RSD', en: '100% on deposits from 5.000 RSD' },
        minDeposit: 5000,
        bonusPercent: 100,
        maxBonus: 10_000,
      },
    ],
  },
  {
    giftType: 'BT',
    name: { sr: 'Bonus za najjače lige', en: 'Bonus for the strongest leagues' },
    description: {
      sr: `${shortBrandName} bonus od 300 RSD. Poklon Vas vodi do ovih liga.`,
      en: `${shortBrandName} bonus of 300 RSD. The gift leads you to these leagues.`,
    },
    isFor: 'leagues',
    bonuses: [
      {
        id: 4,
        title: `${shortBrandName} bonus`,
        bonusAmount: 300,
        maxBonus: 300,
        accountType: 'FB',
      },
    ],
  },
  {
    giftType: 'BT',
    name: { sr: 'Bonus za meč dana', en: 'Bonus for the match of the day' },
    description: {
      sr: `${shortBrandName} bonus od 200 RSD. Poklon Vas vodi do meča.`,
      en: `${shortBrandName} bonus of 200 RSD. The gift leads you to the match.`,
    },
    isFor: 'match',
    bonuses: [
      {
        id: 5,
        title: `${shortBrandName} bonus`,
        bonusAmount: 200,
        maxBonus: 200,
        accountType: 'FB',
      },
    ],
  },
  {
    giftType: 'R',
    name: { sr: '20 besplatnih spinova', en: '20 free spins' },
    description: { sr: 'Svaki spin vredi 10 RSD.', en: 'Each spin is worth 10 RSD.' },
    status: 'ACTIVATED',
    promoUrl: giftPage,
    bonuses: [{ id: 6, title: 'Spin', fsCampaignId: 'spins-20' }],
  },
  {
    giftType: 'PB',
    name: { sr: '10 besplatnih spinova', en: '10 free spins' },
    description: {
      sr: 'Aktivirajte poklon, a zatim i spinove.',
      en: 'Activate the gift first, and then the spins.',
    },
    bonuses: [{ id: 7, title: 'Spin', fsCampaignId: 'spins-10' }],
  },
  {
    giftType: 'LD',
    name: { sr: 'Bonus na sledeću uplatu', en: 'Bonus on your next deposit' },
    bonuses: [{ id: 8, title: { sr: 'Bonus', en: 'Bonus' }, bonusPercent: 100, maxBonus: 10_000 }],
  },
  {
    giftType: 'EG',
    name: { sr: 'Ulaznica za bioskop', en: 'Cinema ticket' },
    description: {
      sr: 'Prijavite se kod partnera i izaberite film.',
      en: 'Sign in at our partner and choose a film.',
    },
    targetUrl: partnerPage,
    promoUrl: giftPage,
    extGiftRef: 'KINO-2481',
  },
  {
    giftType: 'EG',
    name: { sr: 'Vaučer za restoran', en: 'Restaurant voucher' },
    description: {
      sr: 'Partner još priprema Vaš vaučer.',
      en: 'Our partner is still preparing your voucher.',
    },
    targetUrl: partnerPage,
  },
  {
    giftType: 'BT',
    name: { sr: 'Bonus po Vašem izboru', en: 'Bonus of your choice' },
    description: { sr: 'Važi za celu ponudu.', en: 'For any match of the offer.' },
    bonuses: [
      {
        id: 9,
        title: `${shortBrandName} bonus`,
        bonusAmount: 100,
        maxBonus: 100,
        accountType: 'FB',
      },
    ],
  },
  {
    name: { sr: 'Poklon za vernost', en: 'Loyalty gift' },
    description: {
      sr: 'Aktivirajte 500 RSD za sledeći tiket.',
      en: 'Activate 500 RSD for your next ticket.',
    },
    bonuses: [{ id: 10, title: 'Bonus', bonusAmount: 500, maxBonus: 500, accountType: 'FB' }],
  },
  {
    name: { sr: 'Bonus dobrodošlice', en: 'Welcome bonus' },
    description: {
      sr: `${shortBrandName} bonus od 500 RSD.`,
      en: `${shortBrandName} bonus of 500 RSD.`,
    },
    status: 'ACTIVATED',
  },
  {
    name: { sr: 'Jesenji poklon', en: 'Autumn gift' },
    status: 'USED',
  },
];

/** The client shows its picture once in each login. */
export const demoPromotion: GrantedGift = {
  giftType: 'R',
  name: { sr: '50 besplatnih spinova na Gem Storm', en: '50 free spins on Gem Storm' },
  promoUrl: `/ovix/img/promotion/icimage_${picture('gem-storm').id}.svg`,
  bonuses: [{ id: 11, title: 'Spin', fsCampaignId: 'spins-50' }],
};
