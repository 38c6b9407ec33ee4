/*
 * Gives the four vertical placements fixed numbers from 0 to 3.
 */
namespace Client.UI.Framework;

enum VerticalAlignMode { Top = 0, Center = 1, Bottom = 2, Stretch = 3 }
