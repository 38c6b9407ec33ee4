/*
 * Runs the benchmarks whose names stand on the command line, or all of them when there are no
 * arguments. The list couples each name with a method and, for some, with a text. Names are
 * checked before anything is measured, so a mistyped one costs no time. A single argument runs its
 * subject directly, and any other number goes through Subject.PrintTable. The exit code is 2 for
 * an unknown name, 1 when PrintTable returns false, and 0 otherwise.
 */
using Benchmarks.Core;
using Benchmarks.Drawn;
using Benchmarks.Game;
using Benchmarks.Loading;
using Benchmarks.Measuring;

// One line per subject; add yours. Arguments choose by name, and none runs all. Several print as one table.
// dotnet run -c Release --project tests/Benchmarks -- json
Subject[] subjects =
[
    new("steps", StepsBenchmark.Run),
    new("start", StartBenchmark.Run, "4, plus the fixed waits"),
    new("run", StartBenchmark.RunFromScript, "half of 6.4 s; window 1 s"),
    new("alive", LivenessBenchmark.Run),
    new("loom", LoomBenchmark.Run),
    new("bus", BusBenchmark.Run),
    new("sorter", FastSorterBenchmark.Run),
    new("module", StoredModuleBenchmark.Run),
    new("labels", LabelBenchmark.Run, "2"),
    new("text", TextBenchmark.Run),
    new("rich-text", RichTextBenchmark.Run, "3"),
    new("panels", PanelsBenchmark.Run, "0.125"),
    new("guides", GuideBenchmark.Run, "1"),
    new("timeline", TimelineBenchmark.Run, "1.5"),
    new("quads", QuadsBenchmark.RunOneMaterial, "0.8"),
    new("materials", QuadsBenchmark.RunManyMaterials),
    new("look", LookBenchmark.Run, "30 frames a second at low"),
    new("bones", BonesBenchmark.Run),
    new("cells", CanvasBenchmark.RunCells, "4 draws"),
    new("still", CanvasBenchmark.RunStill, "0"),
    new("canvas", CanvasBenchmark.RunOneChange, "0.2 without the driver"),
    new("fade", CanvasBenchmark.RunFade),
    new("spawn", SpawnBenchmark.Run, "1.2"),
    new("routines", RoutinesBenchmark.Run),
    new("copy", CopyBenchmark.Run),
    new("bundles", BundleBenchmark.Run),
    new("window", WindowBenchmark.RunCopy),
    new("layout", WindowBenchmark.RunLayout),
    new("widgets", WidgetBenchmark.Run, "views 1.05, particles 2"),
    new("xml", BuilderBenchmark.Run, "10"),
    new("city-editor", static () => EditorBenchmark.Run("city-editor"), "1.5"),
    new("zone-editor", static () => EditorBenchmark.Run("zone-editor"), "1.5"),
    new("list", ListBenchmark.Run, "1.2; 0.1 of a frame"),
    new("mixer", SoundBenchmark.RunMixer, "4"),
    new("film", SoundBenchmark.RunFilm, "0.1"),
    new("searches", CityBenchmark.RunSearches, "1.1"),
    new("wanderers", CityBenchmark.RunWanderers, "0.1"),
    new("json", JsonBenchmark.Run),
    new("scripts", ScriptFrameBenchmark.Run),
    new("lua", LuaBenchmark.Run),
    new("facade", FacadeBenchmark.RunCalls, "4 with a path, 2 without"),
    new("mail", FacadeBenchmark.RunMail, "1"),
    new("answer", AnswerBenchmark.Run),
    new("tables", GameDataBenchmark.Run),
    new("manifests", UpdateBenchmark.RunManyFiles),
    new("download", UpdateBenchmark.RunLargeFile),
    new("publish", UpdateBenchmark.RunPublishing),
    new("creatures", BattleBenchmark.RunWalking, "0.15 %"),
    new("skills", SkillsBenchmark.Run, "0.7 %"),
    new("levels", LevelsBenchmark.Run, "1 %"),
    new("soak", LevelsBenchmark.RunSoak),
    new("connection", ConnectionBenchmark.Run),
    new("fight-tables", FightTablesBenchmark.Run, "loading 3, lookups 2"),
    new("world", WorldBenchmark.RunFlight, "mean 0.33, longest 1"),
    new("borders", WorldBenchmark.RunTracing, "5"),
    new("reparent", WorldBenchmark.RunReparenting),
    new("fight", FightBenchmark.Run, "idle 1.1, list 1.5"),
    new("diagnostics", DiagnosticsBenchmark.Run, "idle 1.05, record 1.5"),
    new("services", StartBenchmark.RunWithServices, "1.05"),
    new("views", ViewsBenchmark.Run, "0.125; 0.2"),
    new("places", RoadBenchmark.RunPlaces, "frame 4.2 ms, worst 50; only spawns allocate"),
    new("entering", RoadBenchmark.RunEntering, "first time 33 ms, later 16"),
    new("rounds", RoadBenchmark.RunRounds, "level from round 3"),
    new("film-start", RoadBenchmark.RunFilm, "0.5 s"),
    new("frame-rates", RoadBenchmark.RunFrameRates, "30"),
];

// Except leaves the arguments that no subject has as its name, compared with upper and lower case
// apart. From "steps Bus" it leaves "Bus", as the list has only "bus". Without arguments nothing
// is left, and the check passes. Only the first unknown name is reported.
if (args.Except(subjects.Select(static subject => subject.Name)).FirstOrDefault() is { } unknown)
{
    // Goes to the error stream, so that a caller who keeps the standard output gets no message
    // among the measurements.
    Console.Error.WriteLine(
        $"There is no benchmark '{unknown}'. Choose from: {string.Join(' ', subjects.Select(static subject => subject.Name))}");
    // Not 1, which stands for a table that came back with false, so a script can tell the two
    // apart.
    return 2;
}
// Rows follow the order of the list and not that of the arguments, since Where walks over the
// subjects. It counts arguments and not different names: "steps steps" also goes to the table,
// with "steps" in it once.
if (args.Length != 1) return Subject.PrintTable(subjects.Where(subject => args.Length == 0 || args.Contains(subject.Name))) ? 0 : 1;
// First finds a subject here, because the check above has turned away unknown names. Nothing is
// judged on this path: unless Run throws, the exit code is 0.
subjects.First(subject => subject.Name == args[0]).Run();
return 0;
