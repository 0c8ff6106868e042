import { useEffect, useRef, useState } from 'react';
import { setStepUpHandler } from '@/core/api/apiClient';
import { FormSheet, PinKeypad } from '@/ui';

const CODE_LENGTH = 6;

type Answer = (code: string | null) => void;

/** Asks over any screen for the code that the service wants before it repeats a sensitive request. */
export function MfaStepUpHost() {
  const [isAsking, setIsAsking] = useState(false);
  const [turn, setTurn] = useState(0);
  const waiting = useRef<Answer | null>(null);

  /** The first answer counts: the sheet also reports its closing after a confirmation. */
  function answer(code: string | null) {
    const tell = waiting.current;
    waiting.current = null;
    setIsAsking(false);
    tell?.(code);
  }

  useEffect(() => {
    setStepUpHandler(
      () =>
        new Promise((resolve) => {
          waiting.current?.(null);
          waiting.current = resolve;
          setIsAsking(true);
          setTurn((last) => last + 1);
        }),
    );
    return () => {
      setStepUpHandler(null);
      waiting.current?.(null);
      waiting.current = null;
    };
  }, []);

  return (
    <FormSheet title="Confirmá con tu código MFA" visible={isAsking} onClose={() => answer(null)}>
      <PinKeypad
        key={turn}
        title="Verificación en dos pasos"
        subtitle="Esta acción es sensible. Ingresá el código actual de tu app de autenticación."
        minLength={CODE_LENGTH}
        maxLength={CODE_LENGTH}
        confirmLabel="Confirmar"
        onSubmit={answer}
        onCancel={() => answer(null)}
      />
    </FormSheet>
  );
}
