import { browserStorage } from '../platform/base/browser-storage';

const texts = {
  sr: {
    title: 'Servis trenutno nije dostupan',
    advice: 'Proverite internet vezu i pokušajte ponovo.',
    retry: 'Pokušajte ponovo',
  },
  en: {
    title: 'The service is not available',
    advice: 'Please check your connection and try again.',
    retry: 'Try again',
  },
};

/**
 * The client could not start. There are no translations and no components yet, so
 * this uses plain elements.
 */
export function showStartFailure(): void {
  if (document.querySelector('.start-failure')) return;
  document.querySelector('.splash-loading-wrap')?.remove();
  const { title, advice, retry } = texts[browserStorage.getItem('lang') === 'en' ? 'en' : 'sr'];
  const icon = element('i', '');
  icon.className = 'icon-alert';
  icon.ariaHidden = 'true';
  const button = element('button', retry);
  button.className = 'btn btn--main btn--big';
  button.addEventListener('click', () => location.reload());

  const page = document.createElement('main');
  page.className = 'empty start-failure';
  page.append(icon, element('b', title), element('p', advice), button);
  document.body.append(page);
  button.focus();
  addEventListener('online', () => location.reload());
}

function element(name: string, text: string): HTMLElement {
  const created = document.createElement(name);
  created.textContent = text;
  return created;
}
