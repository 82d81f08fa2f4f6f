import { brandName } from '../../../../brand';
import { textOf } from './settings';

/** The operator's name as its back end gives it, else the one that the client was built with. */
export const companyName = (): string => textOf('company').trim() || brandName;
