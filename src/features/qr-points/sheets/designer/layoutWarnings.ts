/*
 * Collects the messages for a layout from three checks: the code's contrast, the text's contrast
 * and the room that the code gets. Each adds at most one message, in that order, and an empty list
 * means that none had anything to report.
 */
import { mobileSheetGeometry, PX300_PER_MM, qrRenderPlan } from '../qrSheetGeometry';
import { type QrSheetLayout, qrContrastIssue, textContrastIssue } from '../qrSheetLayout';

/**
 * The keys are the answers of qrContrastIssue, so a new kind of issue needs its message here.
 */
const CONTRAST_MESSAGE = {
  'unreadable-colors': 'Revisá los colores: alguno no es un color válido.',
  'low-contrast':
    'Los colores del código se parecen demasiado y puede no escanearse. Usá un color oscuro sobre uno claro.',
  inverted:
    'El código queda claro sobre oscuro. Contrasta, pero muchos teléfonos no leen códigos invertidos.',
} as const;

const TEXT_CONTRAST_MESSAGE =
  'El texto casi no se distingue del fondo: los nombres van a ser difíciles de leer en el papel.';

const PRINT_WARNING_MESSAGE = {
  'too-small':
    'El código va a quedar muy chico y puede costar escanearlo desde la mesa. Usá menos columnas o menos margen.',
  'too-small-with-logo':
    'Con el logo en el medio el código necesita más espacio del que tiene. Usá menos columnas, achicá el logo o ponelo arriba.',
} as const;

/** What would make the printed codes hard to read, for phones or for people. */
export function layoutWarnings(layout: QrSheetLayout): string[] {
  const contrast = qrContrastIssue(layout);
  // Uses the same plan and resolution as QrSheetCell, so the warning concerns the code as it is
  // drawn.
  const { warning } = qrRenderPlan(layout, mobileSheetGeometry(layout), PX300_PER_MM);
  // The filter drops null alone, so a check must answer null when it finds nothing.
  return [
    contrast && CONTRAST_MESSAGE[contrast],
    textContrastIssue(layout) && TEXT_CONTRAST_MESSAGE,
    warning && PRINT_WARNING_MESSAGE[warning],
  ].filter((message) => message !== null);
}
