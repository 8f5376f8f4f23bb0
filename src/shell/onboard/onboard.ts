/*
 * Shows a tour of slides in a popup, with the slides kept as data and handed to a template. The
 * scroll position of the strip is the only record of where people are: buttons and dots just
 * scroll a slide into view, and the scroll event then marks the dot. Dots and slides are matched
 * by index, so the template has to give both in the same order.
 */
import { WEBSITE_NAME } from '../../deployment';
import { find, on } from '../../page-kit';
import { generatePopup } from '../popups/generic-popup';
import './onboard.css';
import './tOnboard.hbs';
import coffee from './pictures/coffee.svg?raw';
import guide from './pictures/guide.svg?raw';
import startLine from './pictures/start-line.svg?raw';
import van from './pictures/van.svg?raw';

const slides = [
  {
    greeting: 'Hello!',
    picture: guide,
    title: 'Welcome to the World of Quillaven',
    text: `This is the free Companion App for ${WEBSITE_NAME}. For the best experience, please set up your Quillaven account first on a desktop browser and then come back to this companion app when done.`,
    button: 'Check it out',
  },
  {
    picture: coffee,
    title: 'What is the Quillaven Web Portal?',
    text: 'The Quillaven Web Portal is your business HQ. A secure website where you can set up your account, add your team members, build forms, schedule jobs, set up your Invoices and so much more!',
    button: 'About The App',
  },
  {
    picture: van,
    title: 'What is the Quillaven Companion App?',
    text: 'This Companion App is made for team members working in the field. You can receive Jobs, complete Forms, view your Diary,  take Card payments and more from the App.',
    button: 'Get Started',
  },
  {
    picture: startLine,
    title: 'Getting Started',
    text: `To get started with Quillaven, simply go to ${WEBSITE_NAME} and hit the Free Trial button to set up your free trial. You can book a free personal demo to get you off to the best start too!`,
    question: 'Already have an account set up?',
    button: 'Login here',
  },
];

/** The tour that a fresh device begins with, over the sign-in page. */
export const onboard = {
  init(): void {
    const { element } = generatePopup('quillaven-onboard', false, 'tOnboard', { slides });
    const strip = find(element, '.onboard-slides');
    const dots = [...element.querySelectorAll('.onboard-dots button')];

    const markSlide = (): void => {
      // With a strip 400 pixels wide, a scroll of 590 gives 1.475 and marks slide 1, while 610
      // gives 1.525 and marks slide 2, counted from 0.
      const shown = Math.round(strip.scrollLeft / strip.clientWidth);
      for (const [index, dot] of dots.entries()) dot.ariaCurrent = String(index === shown);
    };
    strip.addEventListener('scroll', markSlide, { passive: true });
    // The listener hears nothing until the strip moves, so the dot for the starting position is
    // marked here.
    markSlide();

    // The last slide has no next sibling, so its button scrolls nowhere.
    on(element, 'click', '.onboard-next', (_event, button) =>
      button.closest('.onboard-slide')?.nextElementSibling?.scrollIntoView(),
    );
    on(element, 'click', '.onboard-dots button', (_event, dot) =>
      strip.children[dots.indexOf(dot)]?.scrollIntoView(),
    );
  },
};
