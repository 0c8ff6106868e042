/*
 * Lists the promotions, each with a badge if something keeps it from being in force. One piece of
 * state decides which form lies over the list: tapping a row or the create button sets it, and
 * closing the form clears it. Without the right to edit products, neither the button nor the taps
 * are there.
 */
import BadgePercent from 'lucide-react-native/icons/badge-percent';
import { useState } from 'react';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useMinute } from '@/domain/live/clock/useMinute';
import {
  type Promotion,
  promotionShortSummary,
  whyNotInForce,
} from '@/domain/sales/promotions/promotion';
import { usePromotions } from '@/domain/sales/promotions/promotionQueries';
import { ListPage } from '@/shell/pages/ListPage';
import { Badge, ListRow, listSummary } from '@/ui';
import { PromotionFormSheet } from './form/PromotionFormSheet';

export function PromotionsListPage() {
  const query = usePromotions();
  const now = useMinute();
  const isEditor = useCan(PERMISSIONS.CATALOG_EDIT_PRODUCT);
  // Null is closed, 'new' an empty form, and a promotion the one being edited, as it was when
  // tapped.
  const [sheet, setSheet] = useState<Promotion | 'new' | null>(null);
  // Undefined stands for a new one. Its id is also the sheet's key, so that another promotion
  // starts with a fresh form.
  const edited = sheet === 'new' ? undefined : (sheet ?? undefined);
  const promotions = query.data?.items ?? [];
  return (
    <ListPage
      title="Promociones"
      summary={listSummary(promotions.length, query.data?.meta.total, 'promociones')}
      create={
        isEditor && {
          label: 'Nueva promoción',
          emptyLabel: 'Crear promoción',
          onPress: () => setSheet('new'),
        }
      }
      query={query}
      rows={promotions}
      separator="fullLine"
      renderRow={(promotion) => {
        // Judged by the current minute, so a badge can come or go without new data.
        const reason = whyNotInForce(promotion, now);
        return (
          <ListRow
            title={promotion.name}
            subtitle={promotionShortSummary(promotion)}
            trailing={reason && <Badge label={reason} />}
            accessibilityHint="Editá la promoción o sus cupones"
            onPress={isEditor ? () => setSheet(promotion) : undefined}
          />
        );
      }}
      errorLabel="No se pudieron cargar las promociones."
      emptyLabel="Descuentos automáticos o con cupón — 2x1, % off, regalo por compra… El monto lo cobra el POS solo. Creá la primera con +."
      emptyIcon={BadgePercent}
    >
      {sheet ? (
        <PromotionFormSheet
          key={edited?.id ?? 'new'}
          promotion={edited}
          onClose={() => setSheet(null)}
        />
      ) : null}
    </ListPage>
  );
}
