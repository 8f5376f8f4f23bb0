/** What works on every page behind the sign-in. It loads with the main menu, which comes before them. */
import './collapsible-sections';
import './live-texts';
import './slider-boxes';
import './template-helpers';
import { uploader } from './uploader';

uploader.injectButton();
