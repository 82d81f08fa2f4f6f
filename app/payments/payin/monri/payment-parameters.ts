import type { MonriParameters } from '../../../platform/payments/monri-records';

const maskedFields = ['address', 'zip', 'city', 'country', 'phone', 'email'];
/** The provider refuses a field without a value. */
const missingValue = '11000';

/**
 * What the provider learns about the player. `masked` holds other data in place of his own, separated by "#";
 * an empty part masks nothing. He then has his account number as a name.
 */
export function toParameters(
  data: MonriParameters,
  masked: string | undefined,
  playerCode: string | undefined,
): MonriParameters {
  const parameters = { ...data };
  if (masked) {
    masked.split('#').forEach((value, place) => {
      if (value && maskedFields[place]) parameters[maskedFields[place]] = value;
    });
    parameters['fullName'] = playerCode ?? parameters['fullName'];
  }
  for (const [name, value] of Object.entries(parameters)) parameters[name] = value ?? missingValue;
  return parameters;
}
