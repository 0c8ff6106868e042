/*
 * Keeps the name and the active switch of a menu as typed, beside the menu as last saved, and
 * derives from the two what is dirty. The first submit creates the menu when there is none; later
 * ones update it with the changed fields alone. Its caller learns of a creation through onCreated
 * and, unless told otherwise, is closed after an update.
 */
import { useState } from 'react';
import { FieldProblem } from '@/core/forms/FieldProblem';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { useCreateMenu, useUpdateMenu } from '@/domain/catalog/menus/menuQueries';
import type { Menu } from '@/domain/catalog/menus/types';

/** A menu's name and state. The rest of it saves itself. */
export function useMenuForm(
  menu: Menu | undefined,
  onCreated: (menu: Menu) => void,
  onClose: () => void,
) {
  const { mutateAsync: create } = useCreateMenu();
  const { mutateAsync: update } = useUpdateMenu();
  const { failure, refuse, send, isRunning } = useSheetWrites();
  // Set after each successful write, so the same open form goes over from creating to updating.
  const [saved, setSaved] = useState(menu);
  const [name, setName] = useState(menu?.name ?? '');
  const [isActive, setIsActive] = useState(menu?.isActive ?? true);
  // Compared and sent trimmed: a space typed after the name doesn't make the form dirty.
  const input = { name: name.trim(), isActive };
  // With nothing saved yet this compares with undefined and is true, as is the one below.
  const isRenamed = input.name !== saved?.name;
  const isSwitched = isActive !== saved?.isActive;

  /** Answers whether it is saved. */
  async function submit(closeAfterUpdate = true): Promise<boolean> {
    if (isRunning) return false;
    if (!input.name) {
      refuse(new FieldProblem('Nombre', 'El nombre es obligatorio.'));
      return false;
    }
    // onCreated is called in place of onClose, whatever closeAfterUpdate says: a new menu still
    // has steps to come.
    if (!saved) {
      return send(() => create(input), {
        goOn(created) {
          setSaved(created);
          onCreated(created);
        },
      });
    }
    // A colleague may have changed the other one.
    const changes = {
      ...(isRenamed && { name: input.name }),
      ...(isSwitched && { isActive }),
    };
    return send(() => update({ id: saved.id, input: changes }), {
      goOn() {
        // Takes the input of this submit, so whatever is typed while it is on the way still counts
        // as unsaved.
        setSaved({ ...saved, ...input });
        if (closeAfterUpdate) onClose();
      },
    });
  }

  return {
    dirty: !saved || isRenamed || isSwitched,
    name,
    setName,
    isActive,
    setIsActive,
    failure,
    submit,
    isPending: isRunning,
  };
}
