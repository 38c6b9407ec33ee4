namespace Client.Diagnostics.Reports;

/// <summary>The kinds of behaviour records that go through the logging library. A record carries the name in lower case.</summary>
enum LOG4Net_CB_TYPE { SDK = 1, SYSTEMINFO, PERFORMANCESTARTINFO, PERFORMANCEDATA }
