namespace Client.App;

/// <summary>The back-end environments. Settings and configuration files use their names as keys.</summary>
enum BACKSTAGE_SELECT_TYPE
{
    dev = 0,
    test = 1,
    num = 2,
    alpha_dev = 3,
    beta_dev = 4,
    gamma_dev = 5,
    online = 6,
    prod = 7,
    sys = 8,
    dev2 = 9,
    test2 = 10,
    qat = 11,
    art = 12,
}
