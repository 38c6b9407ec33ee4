using System.Collections;

namespace Client.App.Windows;

static class ParamTable
{
    /// <summary>Reads a number from a message's table. C# puts in ints and floats, scripts put in longs and doubles.</summary>
    public static double Number(this Hashtable param, string key, double otherwise = 0) => param[key] switch
    {
        int number => number,
        long number => number,
        float number => number,
        double number => number,
        _ => otherwise,
    };
}
