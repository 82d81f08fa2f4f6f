import { Validators } from '@angular/forms';

/** Lower case only; the part before the @ has at least two characters. */
const emailPattern = /^[a-z\d][a-z\d_+.-]*[a-z\d]@([a-z\d-]+\.)+[a-z]{2,}$/;

export const emailRules = [Validators.required, Validators.pattern(emailPattern)];

/** For new addresses: what stands before the @ may contain any sign, also a single one. */
const newEmailPattern =
  /^([^<>()[\]\\.,;:\s@A-Z"]+(\.[^<>()[\]\\.,;:\s@A-Z"]+)*|".+")@([a-z\d-]+\.)+[a-z]{2,}$/;

export const newEmailRules = [Validators.required, Validators.pattern(newEmailPattern)];
