/*
 * Draws the steps of an order with the current one marked, and turns the index that was pressed
 * back into a step id for the parent.
 */
import { View } from 'react-native';
import { StepIndicator } from '@/ui';
import { space } from '@/ui/tokens';
import { ORDER_STEP_FLOW, type OrderStep } from './cartSteps';

type OrderStepIndicatorProps = {
  current: OrderStep;
  /** Leads back to a step that is done. */
  onGoTo: (step: OrderStep) => void;
};

export const OrderStepIndicator = ({ current, onGoTo }: OrderStepIndicatorProps) => (
  <View style={{ paddingHorizontal: space.lg }}>
    <StepIndicator
      steps={ORDER_STEP_FLOW}
      currentIndex={ORDER_STEP_FLOW.findIndex(({ id }) => id === current)}
      onGoTo={(index) => {
        // An index outside the flow gives undefined, and then nothing happens.
        const step = ORDER_STEP_FLOW[index];
        if (step) onGoTo(step.id);
      }}
    />
  </View>
);
