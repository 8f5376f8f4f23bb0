/** A page for developers: the classic sketch by itself. Nothing is stored, and no form is needed. */
import { SketchPage, toolbox } from '../classic-sketch/sketch-page';
import '../classic-sketch';
import { myNS } from '../namespace';
import { enterPages, on, pages } from '../page-kit';
import { pageTable } from '../pages/table';
import { defaultRecords } from '../records/shared-records';
import tCanvasTest from './tCanvasTest.hbs';

/**
 * A sketch page that runs without a form around it: it completes its layers itself during set-up
 * and replaces the choice of a document with an alert.
 */
class CanvasTest extends SketchPage {
  protected override setUp(): void {
    super.setUp();
    this.completeLayers();
  }

  /**
   * Starts at the scale it is handed, unchanged; the test expects 412 / 1024 there.
   */
  protected override startScale(whole: number): number {
    return whole;
  }

  protected override pickDocument(): void {
    window.alert('resources');
  }
}

export const canvasTest = new CanvasTest();

// The shared records and the settings page are put in place while the module loads, ahead of the
// load event that opens the canvas.
Object.assign(myNS, defaultRecords());
Object.assign(window, { canvasTest });
enterPages({ settingsPage: pageTable.settingsPage });
on(document, 'click', '.canvas-test-settings', () => window.settingsPage?.open());

window.addEventListener('load', () => {
  // Opening the page comes before init, and an error in either is shown in an alert instead of
  // leaving the listener.
  try {
    pages.open('canvas', tCanvasTest(toolbox));
    canvasTest.init();
  } catch (error) {
    window.alert(error);
  }
});
