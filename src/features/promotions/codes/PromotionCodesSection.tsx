/*
 * Shows a promotion's coupon codes and the fields to add another. All state and writes come from
 * one hook: the list gets its result whole, while the inputs send each edit back through `change`.
 * The codes have loading and error states of their own, and the fields below stay usable
 * meanwhile. The surrounding form only hears whether a code is still waiting to be added.
 */
import Ticket from 'lucide-react-native/icons/ticket';
import { Fragment, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { withoutBlanks } from '@/core/text/typedCodes';
import { useMinute } from '@/domain/live/clock/useMinute';
import {
  Button,
  Callout,
  FieldPair,
  FormSection,
  QuantityField,
  RemoveButton,
  RowSeparator,
  StateView,
  Text,
  TextField,
} from '@/ui';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { font, space } from '@/ui/tokens';
import { DatePair } from '../components/DatePair';
import { usesText } from './promotionCode';
import { usePromotionCodesSection } from './usePromotionCodesSection';

type PromotionCodesSectionProps = {
  promotionId: string;
  /** Hears whether a code was typed and not added. */
  onTyping: (isTyping: boolean) => void;
};

/** It saves itself, apart from the promotion's form. */
export function PromotionCodesSection({ promotionId, onTyping }: PromotionCodesSectionProps) {
  // Called once and handed down. A second call in `Codes` would have its own fields and its own
  // guards.
  const section = usePromotionCodesSection(promotionId);
  const { fields, change, error } = section;
  // Only the code itself counts. A limit or a date without one isn't reported.
  const isTyping = fields.code !== '';
  // Reports once on mount, too, and again whenever `onTyping` is another function, so a stable one
  // such as a state setter suits best.
  useEffect(() => onTyping(isTyping), [isTyping, onTyping]);
  return (
    <FormSection icon={Ticket} title="Códigos de cupón">
      <StateView
        loading={section.isLoading}
        skeletonRows={1}
        error={section.isError}
        errorLabel="No se pudieron cargar los códigos."
        onRetry={section.retry}
      >
        <Codes {...section} />
      </StateView>
      <TextField
        label="Nuevo código"
        placeholder="Ej. VERANO25"
        autoCapitalize="characters"
        autoCorrect={false}
        value={fields.code}
        onChangeText={(code) => change({ code: withoutBlanks(code) })}
      />
      <FieldPair>
        <Limit
          label="Usos máx."
          value={fields.maxUses}
          onChange={(maxUses) => change({ maxUses })}
        />
        <Limit
          label="Máx. por cliente"
          value={fields.maxUsesPerCustomer}
          onChange={(maxUsesPerCustomer) => change({ maxUsesPerCustomer })}
        />
      </FieldPair>
      <DatePair
        from={fields.validFrom}
        to={fields.validTo}
        onChangeFrom={(validFrom) => change({ validFrom })}
        onChangeTo={(validTo) => change({ validTo })}
      />
      {error ? (
        <Callout role="alert" variant="danger" title="Código inválido" description={error} />
      ) : null}
      <Button
        title="Agregar código"
        variant="secondary"
        sendsTyped
        loading={section.isAdding}
        onPress={section.addCode}
      />
    </FormSection>
  );
}

function Codes({ codes, isRemoving, removeCode }: ReturnType<typeof usePromotionCodesSection>) {
  // Read here and not in the section, so that a passing minute renders the list again without the
  // inputs.
  const now = useMinute();
  if (codes.length === 0) {
    return (
      <Text variant="caption" tone="muted">
        Sin códigos. La promo aplica automáticamente; agregá un código si querés que se ingrese al
        cobrar.
      </Text>
    );
  }
  // Separators stand between rows only: three codes have two. While one code is being removed, the
  // buttons of all are disabled.
  return (
    <SettlingRows order={codes.length}>
      {codes.map((code, index) => (
        <Fragment key={code.id}>
          {index > 0 ? <RowSeparator inset={0} /> : null}
          <View style={styles.code}>
            <View style={styles.grow}>
              <Text style={styles.strong}>{code.code}</Text>
              <Text variant="caption" tone="muted">
                {usesText(code, now)}
              </Text>
            </View>
            <RemoveButton
              label={`Quitar código ${code.code}`}
              disabled={isRemoving}
              onPress={() => removeCode(code.id)}
            />
          </View>
        </Fragment>
      ))}
    </SettlingRows>
  );
}

/**
 * The value stays text while it is typed. Empty means no limit, and becomes null only when the
 * code is sent; '10' becomes 10.
 */
type LimitProps = { label: string; value: string; onChange: (text: string) => void };

/**
 * Renames `onChange` to what the field expects, and passes the label and value through.
 */
const Limit = ({ onChange, ...field }: LimitProps) => (
  <QuantityField {...field} unit="usos" placeholder="Ilimitado" onChangeText={onChange} />
);

/**
 * `minWidth: 0` lets a long code shrink or wrap, and keeps the remove button inside the row. The
 * height is a minimum, so larger text can still grow it.
 */
const styles = StyleSheet.create({
  code: { minHeight: 52, flexDirection: 'row', alignItems: 'center', gap: space.md },
  grow: { flex: 1, minWidth: 0 },
  strong: { fontWeight: font.weight.bold },
});
