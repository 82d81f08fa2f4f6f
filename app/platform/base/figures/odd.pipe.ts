import { Pipe, PipeTransform } from '@angular/core';
import { Figure, formatOdd } from './number-format';

@Pipe({ name: 'odd' })
export class OddPipe implements PipeTransform {
  transform(odd: Figure): string {
    return formatOdd(odd);
  }
}
