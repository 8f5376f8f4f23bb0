/** Shows people round the toolbar. */
import { type Driver, type DriveStep, driver } from 'driver.js';
import 'driver.js/dist/driver.css';

/** The toolbar takes a moment to change. */
const MOMENT = 150;

const at = (id: string): string => `[data-testid="${id}"]`;

/**
 * A control that isn't found is passed over, but the wait runs all the same, so the tour moves on
 * either way.
 */
async function press(id: string): Promise<void> {
  document.querySelector<HTMLElement>(at(id))?.click();
  await new Promise((resolve) => setTimeout(resolve, MOMENT));
}

/**
 * Takes a function and not the tour itself, because the steps are built before the driver exists.
 * It is called when a button is clicked.
 */
const steps = (tour: () => Driver): DriveStep[] => [
  {
    element: at('ui.toolbar-bottom'),
    popover: { title: 'This is the tool bar.', description: 'Select tools here.', side: 'top' },
  },
  {
    element: at('tools.floor-planner'),
    popover: {
      title: 'Floor Planner',
      description: 'This is the floor planner tool',
      side: 'top',
      // This handler replaces the driver's own move, so it has to move the tour itself. The press
      // comes first, so that the wall tool can be there when the next step looks for it.
      onNextClick: () => void press('tools.floor-planner').then(() => tour().moveNext()),
    },
  },
  {
    element: at('tools.floor-planner.wall-tool'),
    popover: {
      title: 'Floor Planner - Draw Wall',
      side: 'top',
      description: 'This allows you to draw walls',
      onPrevClick: () => void press('tools.back').then(() => tour().movePrevious()),
    },
  },
];

/** Begin it with `drive()`, once the editor stands. */
export function sketchGuidedTour(): Driver {
  const tour: Driver = driver({
    showProgress: true,
    disableActiveInteraction: true,
    allowClose: false,
    steps: steps(() => tour),
  });
  return tour;
}
