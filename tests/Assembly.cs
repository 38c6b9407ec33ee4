// The engine and the client's managers are class-wide, so tests of one program run one after the other.
[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]

// What the program prints is shown only for tests that fail.
[assembly: Xunit.CaptureConsole]
