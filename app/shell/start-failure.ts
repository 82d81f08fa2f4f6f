/** The client could not start, so no translation and no screen exists yet: plain elements must do. */
export function showStartFailure(): void {
  document.querySelector('.splash-loading-wrap')?.remove();
  const english = localStorage.getItem('lang') === 'en';
  const page = document.createElement('main');
  page.className = 'empty start-failure';
  const title = document.createElement('b');
  title.textContent = english ? 'The service is not available' : 'Servis trenutno nije dostupan';
  const text = document.createElement('p');
  text.textContent = english
    ? 'Please check your connection and try again.'
    : 'Proverite internet vezu i pokušajte ponovo.';
  const retry = document.createElement('button');
  retry.className = 'btn btn--main btn--big';
  retry.textContent = english ? 'Try again' : 'Pokušaj ponovo';
  retry.addEventListener('click', () => location.reload());
  page.append(title, text, retry);
  document.body.append(page);
  retry.focus();
}
