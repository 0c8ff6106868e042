/*
 * Builds a fixed test page in Spanish as printer bytes, laid out for the given number of columns.
 */
import { EscPosBuilder } from '../escpos/EscPosBuilder';

export const buildTestTicket = (cols: number): Uint8Array =>
  new EscPosBuilder(cols)
    .centerBold('PRUEBA DE IMPRESION')
    .emptyLine()
    .center('Kova POS')
    .divider()
    .line('Si ves esto, la impresora')
    .line('termica quedo configurada.')
    .emptyLine()
    .emptyLine()
    .cut()
    .build();
