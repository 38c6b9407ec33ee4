namespace Client.App;

enum TEST_PACKAGE_TYPE { Alpha, Beta }
