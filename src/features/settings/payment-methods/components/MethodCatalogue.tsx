/*
 * Lists the catalogue of payment methods with loading, error and empty states around it. `onEdit`
 * carries the permission: when it is missing, the "Nuevo" button is left out and the rows get no
 * press handler. With it, the button calls it without a method and a row calls it with its own.
 */
import Plus from 'lucide-react-native/icons/plus';
import Wallet from 'lucide-react-native/icons/wallet';
import { Fragment } from 'react';
import { View } from 'react-native';
import { usePosPaymentMethods } from '@/domain/sales/payments/methods/paymentMethodQueries';
import type { PosPaymentMethod } from '@/domain/sales/payments/types';
import { Button, FormSection, RowSeparator, StateView } from '@/ui';
import { colors } from '@/ui/tokens';
import { PaymentMethodRow } from './PaymentMethodRow';

type MethodCatalogueProps = {
  /** Without a method for a new one. Missing for people who only read. */
  onEdit?: (method?: PosPaymentMethod) => void;
};

/** The payment methods that all branches share. */
export function MethodCatalogue({ onEdit }: MethodCatalogueProps) {
  // The empty default lets the list be counted and mapped before data arrives. `isLoadingError`
  // means that the first load failed; after a failed refresh the methods already loaded stay on
  // screen.
  const { data: methods = [], isLoading, isLoadingError, refetch } = usePosPaymentMethods();
  return (
    <FormSection
      icon={Wallet}
      title="Catálogo"
      action={
        onEdit ? (
          <Button
            title="Nuevo"
            variant="secondary"
            size="md"
            fullWidth={false}
            leading={<Plus size={16} color={colors.text} />}
            onPress={() => onEdit()}
          />
        ) : null
      }
    >
      <StateView
        loading={isLoading}
        error={isLoadingError}
        errorLabel="No se pudieron cargar los métodos."
        onRetry={() => void refetch()}
        empty={methods.length === 0}
        emptyLabel="Todavía no hay métodos. Creá el primero."
      >
        <View>
          {methods.map((method, index) => (
            <Fragment key={method.id}>
              {index > 0 ? <RowSeparator /> : null}
              <PaymentMethodRow method={method} onPress={onEdit && (() => onEdit(method))} />
            </Fragment>
          ))}
        </View>
      </StateView>
    </FormSection>
  );
}
