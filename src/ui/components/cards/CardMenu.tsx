/*
 * Shows a button that opens a list of described actions, each with an icon and a label, as a
 * handler, a link or both.
 */
import MoreVert from '@mui/icons-material/MoreVert';
import IconButton from '@mui/material/IconButton';
import ListItemIcon from '@mui/material/ListItemIcon';
import Menu from '@mui/material/Menu';
import MenuItem from '@mui/material/MenuItem';
import type { SvgIconProps } from '@mui/material/SvgIcon';
import { type ComponentType, type MouseEvent, type ReactElement, useState } from 'react';

export interface DescribedAction {
  /**
   * Also serves as the React key, so it must be unique within one list of actions.
   */
  label: string;
  icon: ComponentType<SvgIconProps>;
  onClick?(event: MouseEvent<HTMLElement>): void;
  /** Makes it a link. */
  href?: string;
}

/** Actions collected behind one button. */
export function CardMenu({ actions }: { actions: readonly DescribedAction[] }): ReactElement {
  // The button that was tapped. It both places the menu and says that it is open: undefined means
  // closed.
  const [anchor, setAnchor] = useState<HTMLElement>();
  const close = (): void => setAnchor(undefined);
  return (
    <>
      <IconButton aria-label="More" size="small" onClick={(tap) => setAnchor(tap.currentTarget)}>
        <MoreVert sx={{ fontSize: 24 }} />
      </IconButton>
      <Menu anchorEl={anchor} open={Boolean(anchor)} onClose={close}>
        {actions.map(({ icon: Icon, label, href, onClick }) => (
          <MenuItem
            key={label}
            {...(href && { component: 'a', href })}
            onClick={(tap: MouseEvent<HTMLElement>) => {
              // The action gets the event first, then the menu closes, whether or not there was a
              // handler. If the handler throws, the menu stays open.
              onClick?.(tap);
              close();
            }}
          >
            <ListItemIcon>
              <Icon fontSize="small" />
            </ListItemIcon>
            {label}
          </MenuItem>
        ))}
      </Menu>
    </>
  );
}
