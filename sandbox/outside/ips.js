const { origin } = new URL(address);

/** Shows the code of one payment, in a frame of the provider. */
class IpsComponent extends HTMLElement {
  connectedCallback() {
    const read = (name) => this.getAttribute(name) ?? '';
    const query = new URLSearchParams({
      amount: read('default-amount'),
      min: read('amount-min-value'),
      max: read('amount-max-value'),
    });
    const frame = document.createElement('iframe');
    frame.src = `${origin}/ips/pay/${read('transaction-reference')}?${query}`;
    frame.title = 'IPS';
    Object.assign(frame.style, {
      width: '100%',
      height: '460px',
      border: '0',
      borderRadius: '8px',
      background: '#fff',
    });
    this.replaceChildren(frame);
  }
}
if (!customElements.get('ips-component')) customElements.define('ips-component', IpsComponent);
