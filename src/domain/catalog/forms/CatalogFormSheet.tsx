import type { ReactNode } from 'react';
import { Button, confirmDestructive, FormSheet } from '@/ui';
import { CatalogFormFooter } from './CatalogFormFooter';

type CatalogFormSheetProps = {
  title: string;
  submitLabel: string;
  form: {
    isPending: boolean;
    isDeleting: boolean;
    error?: string | null;
    submit: () => void;
    remove: () => void;
  };
  /** How the record is deleted, once it exists. */
  deletion?: { title: string; message: string; confirmLabel?: string } | false;
  /** Something else has to end before saving. */
  isBusy?: boolean;
  onClose: () => void;
  children: ReactNode;
};

/** The form of one record of the catalogue: its fields, saving it and deleting it. */
export function CatalogFormSheet({
  title,
  submitLabel,
  form,
  deletion,
  isBusy = false,
  onClose,
  children,
}: CatalogFormSheetProps) {
  return (
    <FormSheet
      fullScreen
      title={title}
      footer={
        <CatalogFormFooter
          label={submitLabel}
          pending={form.isPending}
          disabled={form.isDeleting || isBusy}
          error={form.error}
          onSubmit={form.submit}
          onClose={onClose}
        />
      }
      onClose={onClose}
    >
      {children}
      {deletion ? (
        <Button
          title={deletion.title}
          variant="ghost"
          loading={form.isDeleting}
          disabled={form.isPending}
          onPress={() =>
            confirmDestructive({
              confirmLabel: 'Eliminar',
              ...deletion,
              onConfirm: form.remove,
            })
          }
        />
      ) : null}
    </FormSheet>
  );
}
