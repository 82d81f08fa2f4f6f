import { Pipe, PipeTransform } from '@angular/core';

/** The result of a period. The feed sends a negative number while the result is not known. */
@Pipe({ name: 'geZero' })
export class GeZeroPipe implements PipeTransform {
  transform(value: number | null | undefined): number | '' {
    return typeof value === 'number' && value >= 0 ? value : '';
  }
}
