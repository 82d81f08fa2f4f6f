import { Pipe, PipeTransform } from '@angular/core';
import { Figure, formatFloat } from './number-format';

@Pipe({ name: 'floatOrNot' })
export class FloatOrNotPipe implements PipeTransform {
  transform(figure: Figure): string {
    return formatFloat(figure);
  }
}
