/*
 * Draws the last step: a summary card, the dates, how the promotion combines with others, and the
 * active switch. The card is worked out from `fields` on each render, so it reflects what was
 * entered in the earlier steps. Its warnings inform and block nothing; refusing a value is left to
 * the schema.
 */
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import Layers from 'lucide-react-native/icons/layers';
import { formatQuantity, plainQuantity } from '@/core/text/quantity';
import { describePromotionType } from '@/domain/sales/promotions/promotion';
import {
  Card,
  FormCollapsible,
  FormSection,
  MoneyTextField,
  SwitchRow,
  Text,
  TextField,
} from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import { DatePair } from '../../components/DatePair';
import type { PromotionFormValues } from '../promotionValues';
import type { StepProps } from './stepProps';

/** From when to when, and beside which other promotions. */
export function ScheduleStep({ fields, change }: StepProps) {
  // `Number('')` is 0, so a blank discount gets the same warning as a typed 0, except for
  // FREE_ITEM, which has no discount. The optional section starts open when a group is set or the
  // priority differs from '100', so that such settings aren't overlooked. The exclusive group is
  // shown only while combining is off; switching it on hides the field, and nothing here clears
  // its text.
  return (
    <>
      <Card style={{ gap: space.xs }}>
        <Text style={{ fontWeight: font.weight.bold }}>{fields.name || 'Tu promoción'}</Text>
        {isAlwaysGiven(fields) ? (
          <Text variant="caption" style={{ color: colors.warning }}>
            Sin disparador: se regala con cualquier compra.
          </Text>
        ) : (
          <Text variant="caption" tone="muted">
            {describePromotionType(fields.type)}
          </Text>
        )}
        {fields.type === 'FREE_ITEM' ? null : <Text>{discountText(fields)}</Text>}
        {fields.type !== 'FREE_ITEM' && Number(fields.discountValue) === 0 ? (
          <Text variant="caption" style={{ color: colors.warning }}>
            Así no descuenta nada. El valor se pone en «Beneficio».
          </Text>
        ) : null}
      </Card>
      <FormSection icon={CalendarDays} title="Vigencia">
        <DatePair
          from={fields.startDate}
          to={fields.endDate}
          onChangeFrom={(startDate) => change({ startDate })}
          onChangeTo={(endDate) => change({ endDate })}
        />
      </FormSection>
      <FormCollapsible
        icon={Layers}
        title="Combinaciones y prioridad · opcional"
        defaultOpen={fields.exclusiveGroup !== '' || fields.priority !== '100'}
      >
        <MoneyTextField
          label="Prioridad"
          placeholder="100"
          value={fields.priority}
          onChangeText={(priority) => change({ priority })}
        />
        <SwitchRow
          label="Combinar con otras promociones"
          hint="Puede combinarse con otras promociones"
          value={fields.stackable}
          onValueChange={(stackable) => change({ stackable })}
        />
        {fields.stackable ? null : (
          <TextField
            label="Grupo exclusivo"
            placeholder="Ej. bebidas"
            autoCapitalize="none"
            maxLength={60}
            value={fields.exclusiveGroup}
            onChangeText={(exclusiveGroup) => change({ exclusiveGroup })}
          />
        )}
      </FormCollapsible>
      <FormSection icon={CircleCheck} title="Estado">
        <SwitchRow
          label="Promoción activa"
          hint="Desactivala para pausarla sin borrar"
          value={fields.isActive}
          onValueChange={(isActive) => change({ isActive })}
        />
      </FormSection>
    </>
  );
}

/** It may be meant, or somebody has deleted the dish that started it. */
const isAlwaysGiven = ({ type, productIds, categoryIds }: PromotionFormValues) =>
  type === 'FREE_ITEM' && productIds.length + categoryIds.length === 0;

/**
 * Called for the types that have a discount; the card leaves the line out for FREE_ITEM. The
 * fallback to '0' keeps the sentence whole while the field is blank.
 */
function discountText({ type, discountType, discountValue }: PromotionFormValues) {
  // A comma alone is no number yet.
  const value = plainQuantity(discountValue) || '0';
  // An amount reads the same for all types: a value of 1500 gives "Descuento fijo: $1500".
  if (discountType === 'FIXED') return `Descuento fijo: $${value}`;
  // For BUY_X_GET_Y the percentage is taken off the product received, not the whole sale, and the
  // wording says so.
  return `${formatQuantity(value)}% ${type === 'BUY_X_GET_Y' ? 'sobre el producto con beneficio' : 'de descuento'}`;
}
