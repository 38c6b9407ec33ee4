namespace Client.Script;

enum DeviceProfile { Low, Medium, High }
