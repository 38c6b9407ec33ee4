/*
 * Names the stages of a node's run; an unset value reads notEnter, the zero value.
 */
namespace Client.Story.Graph;

enum NodeStatus { notEnter, Enter, Exit }
