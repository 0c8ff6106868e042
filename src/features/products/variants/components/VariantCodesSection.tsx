/*
 * Holds the two optional codes of a variant, typed or scanned. Both fields share one camera sheet,
 * and the state remembers which of them asked for it. The section starts open if either code is
 * filled in.
 */
import Barcode from 'lucide-react-native/icons/barcode';
import { useState } from 'react';
import { FormCollapsible, ScanCameraSheet } from '@/ui';
import { ScanField } from './ScanField';
import type { VariantSectionProps } from './variantSectionProps';

export function VariantCodesSection({ fields, change }: VariantSectionProps) {
  // Doubles as the sheet's visibility: null means closed.
  const [scanned, setScanned] = useState<'sku' | 'barcode' | null>(null);
  const close = () => setScanned(null);
  return (
    <FormCollapsible
      icon={Barcode}
      title="Códigos y escáner · opcional"
      defaultOpen={Boolean(fields.sku || fields.barcode)}
    >
      <ScanField
        label="SKU"
        value={fields.sku}
        onChangeText={(sku) => change({ sku })}
        onScanPress={() => setScanned('sku')}
      />
      <ScanField
        label="Código de barras"
        value={fields.barcode}
        onChangeText={(barcode) => change({ barcode })}
        onScanPress={() => setScanned('barcode')}
      />
      <ScanCameraSheet
        visible={scanned !== null}
        onClose={close}
        onScan={async (code) => {
          // The state is the name of the field, so with 'sku' a scanned code becomes change({ sku:
          // code }). Without a waiting field the code is dropped.
          if (scanned) change({ [scanned]: code });
          close();
          return true;
        }}
      />
    </FormCollapsible>
  );
}
