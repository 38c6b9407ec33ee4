// The engine and the client's managers have static state, so the tests of one program must not run in parallel.
[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]

// What the program prints is shown only for tests that fail.
[assembly: Xunit.CaptureConsole]
