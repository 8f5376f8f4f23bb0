/*
 * Describes a sample form that puts choice fields side by side in their variants: dropdown,
 * checkbox, radio and button, with and without room for another answer, locked, and inside the
 * rows of a table. It is plain data built with the form kit; some fields name others, so their
 * names must stay in step.
 */
import { choice, form, rows, site, text, to } from '../../company-server/sample/forms/kit';

/**
 * Shared by the buttons of "state" and the radio of "unitState", so both styles show the same
 * answers.
 */
const passOrFail = ['Pass', 'Fail', 'Not tested'];

/**
 * "meter" starts out hidden. Its rule hangs on the option Gas: choosing that makes it visible and
 * required and sets it to "G-". "damage" names "summary" as the place to copy to, and "replaced"
 * has no options of its own but names "damage" as its linked list. Renaming one of these fields
 * means changing the references too.
 */
export const choices = form(911, {
  title: 'Choices',
  description: 'Every kind of them',
  sections: [
    {
      title: 'One or several',
      elements: [
        choice('fuel', 'Fuel', 'dropdown', [
          'Electricity',
          ['Gas', { [to('meter')]: { visible: 1, required: 1, set_value: 'G-' } }],
          'Wood',
        ]),
        text('meter', 'Gas meter', { visible: 0 }),
        choice('damage', 'What is damaged?', 'checkbox', ['Casing', 'Pipes', 'Thermostat'], {
          allowOther: '1',
          copyTo: to('summary'),
        }),
        text('summary', 'In short', { locked: 1 }),
        choice('replaced', 'Replaced today', 'checkbox', [], { linkedList: to('damage') }),
        choice(
          'access',
          'How do you get to the unit?',
          'radio',
          ['Stairs', 'Ladder', 'With the lift of the house, which needs a key from the office'],
          { allowOther: '1' },
        ),
        choice('state', 'State', 'button', passOrFail, { allowOther: '1' }),
        choice('locked', 'Locked', 'button', ['Yes', 'No'], { locked: 1 }),
        site('site', 'Site', { connectedZoneElement: to('zone') }),
        choice('zone', 'Zone', 'dropdown', [], { dataSource: '-1' }),
      ],
    },
    {
      title: 'In a table',
      elements: [
        rows('units', 'Units', [
          text('unit', 'Unit'),
          choice('unitFuel', 'Fuel', 'dropdown', ['Electricity', 'Gas'], { allowOther: '1' }),
          choice('unitState', 'State', 'radio', passOrFail),
          choice('unitSafe', 'Safe?', 'button', ['Yes', 'No']),
        ]),
      ],
    },
  ],
});
