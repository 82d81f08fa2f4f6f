import type { NewNotification } from './notifications.ts';

type DemoNotification = Omit<NewNotification, 'data'> & {
  hoursAgo: number;
  /** Number of the demo ticket that it is about. */
  ticket?: number;
};

/** Newest first. */
export const demoNotifications: DemoNotification[] = [
  {
    hoursAgo: 1 / 60,
    notificationType: 'MARKETING',
    title: { sr: 'Stigli su pokloni', en: 'Gifts have arrived' },
    body: { sr: 'Pogledajte šta Vas čeka.', en: 'See what is waiting for you.' },
  },
  {
    hoursAgo: 3,
    notificationType: 'PAYOUT',
    title: { sr: 'Dobitni tiket', en: 'Winning ticket' },
    body: {
      sr: 'Vaš tiket je dobitan. Dobitak je na Vašem računu.',
      en: 'Your ticket has won. The money is on your account.',
    },
    ticket: 5,
  },
  {
    hoursAgo: 7,
    notificationType: 'BET',
    title: { sr: 'Tiket je primljen', en: 'Ticket accepted' },
    body: {
      sr: 'Srećno! Rezultate pratite na tiketu.',
      en: 'Good luck! Your ticket shows the results.',
    },
    ticket: 7,
  },
  {
    hoursAgo: 12,
    notificationType: 'INFO',
    title: { sr: 'Uplata je uspela', en: 'Payment received' },
    body: {
      sr: 'Na Vaš račun je uplaćeno 8.000,00 RSD.',
      en: '8.000,00 RSD was paid into your account.',
    },
  },
  {
    hoursAgo: 30,
    notificationType: 'MARKETING',
    title: { sr: 'Vikend derbija', en: 'A weekend of derbies' },
    body: {
      sr: 'Pogledajte kvote za najveće mečeve vikenda.',
      en: 'See the odds for the biggest matches of the weekend.',
    },
  },
  {
    // Before his first pay-in.
    hoursAgo: 42 * 24,
    notificationType: 'INFO',
    title: { sr: 'Dobro došli', en: 'Welcome' },
    body: { sr: 'Nalog je verifikovan.', en: 'Your account is verified.' },
  },
];
