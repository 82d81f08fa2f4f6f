// Knows its host by the mark on its element, as the real script does, and leaves the fields to a second one.
const { src } = document.querySelector('script[data-main="payment-js"]');
window.allSecureFields ??= Promise.withResolvers();
const { promise: fields } = window.allSecureFields;

/** A payment with a new card, or the renewed CVV of a saved one. */
window.PaymentJs ??= class {
  async init(key, numberPlace, cvvPlace, ready) {
    this.key = key;
    const { drawField } = await fields;
    this.number = drawField(src, numberPlace, 'number');
    this.cvv = drawField(src, cvvPlace, 'cvv');
    await Promise.all([this.number.stands, this.cvv.stands]);
    ready({ ...this.numberCalls(), ...this.cvvCalls() });
  }

  async initCvvRefresh(key, savedCard, cvvPlace, ready) {
    this.key = key;
    this.savedCard = savedCard;
    const { drawField } = await fields;
    this.cvv = drawField(src, cvvPlace, 'cvv');
    await this.cvv.stands;
    ready(this.cvvCalls());
  }

  focusCvv() {
    this.cvv?.tell({ focus: true });
  }

  tokenize(card, success, failure) {
    const session = crypto.getRandomValues(new Uint32Array(4)).join('-');
    const { key } = this;
    void this.send([this.number, this.cvv], { key, session, card }, failure, () =>
      success(session, {}),
    );
  }

  refreshCvv(success, failure) {
    const { key, savedCard } = this;
    void this.send([this.cvv], { key, savedCard }, failure, success);
  }

  /** Each field sends its own part to the provider. */
  async send(senders, order, failure, success) {
    const answers = await Promise.all(senders.map((field) => field?.submit(order) ?? [{}]));
    const errors = answers.flat();
    if (errors.length > 0) failure(errors);
    else success();
  }

  numberCalls() {
    return {
      setNumberStyle: (style) => this.number.tell({ style }),
      onNumberInput: (call) => this.number.on('input', call),
      numberOn: (event, call) => this.number.on(event, call),
    };
  }

  cvvCalls() {
    return {
      setCvvStyle: (style) => this.cvv.tell({ style }),
      onCvvInput: (call) => this.cvv.on('input', call),
      cvvOn: (event, call) => this.cvv.on(event, call),
    };
  }
};
load('allsecure-fields.js');
