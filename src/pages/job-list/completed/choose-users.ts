import { type Id, sameId } from '../../../core/values';
import { find, on, openPopup, searchBar } from '../../../page-kit';
import tChooseUsers from './tChooseUsers.hbs';
import tUserChoice from './tUserChoice.hbs';
import './choose-users.css';

interface UserChoice {
  id: Id;
  text: string;
  isChosen: boolean;
}

/**
 * Lets a button open the users, to tick as many as people like. `source` gives those whom a typed text
 * finds; `onChange` hears of every tick, with all that are ticked by then.
 */
export function createUserAutocompleteFilter(
  opener: HTMLElement,
  source: (text: string) => UserChoice[],
  onChange: (chosen: UserChoice[]) => void,
): void {
  opener.onclick = () => {
    const { element } = openPopup(tChooseUsers());
    const rows = find(element, 'ul');
    const show = (text: string): number => {
      const found = source(text);
      rows.innerHTML = tUserChoice(found);
      return found.length;
    };
    show('');
    searchBar(find(element, '.searchbar'), show);
    on(rows, 'change', 'input', (_event, box) => {
      const { value, checked } = box as HTMLInputElement;
      const users = source('').map((user) =>
        sameId(user.id, value) ? { ...user, isChosen: checked } : user,
      );
      onChange(users.filter(({ isChosen }) => isChosen));
    });
  };
}
