/*
 * Shows the tax percentage as a large figure, with a caption telling whether tax is already inside
 * the displayed price or added when charging.
 */
import { StyleSheet } from 'react-native';
import { formatQuantity } from '@/core/text/quantity';
import { Text, useAppColor } from '@/ui';
import { font } from '@/ui/tokens';
import { PreviewCard, PreviewRow } from './PreviewCard';

type TaxPreviewProps = { percentage: string; invalid: boolean; included: boolean };

/**
 * The percent sign stands outside the condition, so an invalid entry reads "—%" and is never
 * passed to formatQuantity. A valid one is formatted first and then gets the sign.
 */
export function TaxPreview({ percentage, invalid, included }: TaxPreviewProps) {
  const appColor = useAppColor();
  return (
    <PreviewCard>
      <PreviewRow
        drawing={
          <Text numberOfLines={1} style={[styles.figure, { color: appColor }]}>
            {invalid ? '—' : formatQuantity(percentage)}%
          </Text>
        }
        title="Cada precio, claro"
        caption={
          included
            ? 'El IVA va dentro del precio que mostrás.'
            : 'El IVA se agrega al precio al cobrar.'
        }
      />
    </PreviewCard>
  );
}

const styles = StyleSheet.create({
  figure: { fontSize: font.size.xxl, fontWeight: font.weight.black },
});
