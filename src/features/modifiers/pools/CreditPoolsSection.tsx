/*
 * Lists a product's credit pools in a collapsible card and opens the form sheet for one of them or
 * for a new one. The list shows for whoever gets the card, while creating and editing need the
 * permission to manage modifiers. One state value says which form is open, and the sheet is
 * mounted only while it is set, so closing it drops the form with it.
 */
import Plus from 'lucide-react-native/icons/plus';
import Ticket from 'lucide-react-native/icons/ticket';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCreditPools } from '@/domain/catalog/modifiers/creditPoolQueries';
import type { CreditPool } from '@/domain/catalog/modifiers/types';
import { Button, Card, FormCollapsible, ListRow, StateView, Text } from '@/ui';
import { useAppControlColors } from '@/ui/appColor';
import { space } from '@/ui/tokens';
import { CreditPoolFormSheet } from './CreditPoolFormSheet';

/** A pool for editing it, "new" for adding one. */
type OpenSheet = CreditPool | 'new' | null;

export function CreditPoolsSection({ productId }: { productId: string }) {
  // The empty default lets the count and the list work before the data is there; until then the
  // title reads "opcional", as it does for a product without pools.
  const { data: pools = [], isLoading, isLoadingError, refetch } = useCreditPools(productId);
  // Without the permission there is no create button and the rows get no onPress, so nothing can
  // set the state that opens the form.
  const isEditor = useCan(PERMISSIONS.CATALOG_MODIFIERS_MANAGE);
  const { accent } = useAppControlColors();
  // Keeps the pool as it was when its row was pressed; reading the list again doesn't replace it.
  const [sheet, setSheet] = useState<OpenSheet>(null);
  // Both "new" and null come out as undefined, so this can't tell adding from closed, and the
  // sheet is shown by the state itself. The id also serves as the sheet's key, which mounts a new
  // form for another pool instead of reusing the typed fields.
  const edited = sheet === 'new' ? undefined : (sheet ?? undefined);
  return (
    <Card>
      <FormCollapsible
        icon={Ticket}
        title={`Créditos compartidos · ${pools.length > 0 ? pools.length : 'opcional'}`}
      >
        <Text variant="caption" tone="muted">
          Un máximo compartido entre varios grupos. Ejemplo: hasta 3 elecciones entre salsas y
          acompañamientos. Al completar el cupo no se permiten más.
        </Text>
        <View style={styles.heading}>
          <Text variant="label" tone="muted" style={styles.label}>
            Cupos de este producto
          </Text>
          {isEditor ? (
            <Button
              title="Crear cupo"
              variant="ghost"
              size="md"
              fullWidth={false}
              leading={<Plus size={18} color={accent} />}
              onPress={() => setSheet('new')}
            />
          ) : null}
        </View>
        <StateView
          loading={isLoading}
          error={isLoadingError}
          errorLabel="No se pudieron cargar los cupos."
          onRetry={() => void refetch()}
          skeletonRows={2}
        >
          {pools.map((pool) => (
            <ListRow
              key={pool.id}
              title={pool.name}
              subtitle={creditsText(pool)}
              onPress={isEditor ? () => setSheet(pool) : undefined}
            />
          ))}
          {pools.length === 0 ? (
            <Text variant="caption" tone="muted">
              {isEditor
                ? 'No necesitas un cupo compartido si cada grupo tiene sus propios incluidos.'
                : 'No hay cupos compartidos.'}
            </Text>
          ) : null}
        </StateView>
      </FormCollapsible>
      {sheet ? (
        <CreditPoolFormSheet
          key={edited?.id ?? 'new'}
          productId={productId}
          pool={edited}
          onClose={() => setSheet(null)}
        />
      ) : null}
    </Card>
  );
}

/**
 * Only 1 takes the singular: 3 gives "3 créditos compartidos", and 0 is plural too.
 */
const creditsText = ({ credits }: CreditPool) =>
  credits === 1 ? '1 crédito compartido' : `${credits} créditos compartidos`;

const styles = StyleSheet.create({
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  label: { flex: 1 },
});
