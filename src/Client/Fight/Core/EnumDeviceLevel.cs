/*
 * Grades devices in ascending order, so levels can be compared; an unset value is Low.
 */
namespace ZorvGame;

enum EnumDeviceLevel { Low, Medium, High }
