import { Service } from '@angular/core';

@Service()
export class MessageUtilService {
  /** Reads a parsed parameter message: the parameter's number and its new value as text. */
  decodeMessage(message: object): { key: number; value: string } {
    const { key, value } = message as { key?: unknown; value?: string | number | boolean };
    return { key: Number(key), value: String(value ?? '') };
  }
}
