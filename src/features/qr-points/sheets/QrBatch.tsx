/*
 * Shows the pages only when there is at least one item. An empty batch gets a warning and a way to
 * close it, and the hooks of QrBatchPages don't run.
 */
import { Button, Callout, FormSheet } from '@/ui';
import { QrBatchPages, type QrBatchProps } from './components/QrBatchPages';

export const QrBatch = (props: QrBatchProps) =>
  props.items.length > 0 ? (
    <QrBatchPages {...props} />
  ) : (
    <FormSheet title="Imprimir hoja" onClose={props.onClose}>
      <Callout
        variant="warning"
        title="No hay puntos activos para imprimir"
        description="Un punto pausado devuelve “no disponible” al escanearlo: el papel nacería muerto. Activalos antes de imprimir."
      />
      <Button variant="secondary" title="Cerrar" onPress={props.onClose} />
    </FormSheet>
  );
