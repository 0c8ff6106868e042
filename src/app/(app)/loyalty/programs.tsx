import { AppPlaceholder } from '@/ui';

export default function LoyaltyProgramsRoute() {
  return <AppPlaceholder title="Programas de Puntos" emoji="💗" />;
}
