import { brandName } from '../../../brand';
import { GlobalConfig } from './global-config';

/** The operator's name as its back end gives it, else the one that the client was built with. */
export const companyName = (): string => GlobalConfig.icParams['company']?.trim() || brandName;
