using Benchmarks;

// One line per subject; add yours. Arguments choose by name, none runs all:
// dotnet run -c Release --project tests/Benchmarks -- json
(string Name, Action Run)[] subjects =
[
    ("steps", StepsBenchmark.Run),
    ("start", StartBenchmark.Run),
    ("alive", LivenessBenchmark.Run),
    ("loom", LoomBenchmark.Run),
    ("bus", BusBenchmark.Run),
    ("sorter", FastSorterBenchmark.Run),
    ("module", StoredModuleBenchmark.Run),
    ("labels", LabelBenchmark.Run),
    ("text", TextBenchmark.Run),
    ("quads", QuadsBenchmark.RunOneMaterial),
    ("materials", QuadsBenchmark.RunManyMaterials),
    ("look", LookBenchmark.Run),
    ("bones", BonesBenchmark.Run),
    ("cells", CanvasBenchmark.RunCells),
    ("still", CanvasBenchmark.RunStill),
    ("canvas", CanvasBenchmark.RunOneChange),
    ("fade", CanvasBenchmark.RunFade),
    ("spawn", SpawnBenchmark.Run),
    ("routines", RoutinesBenchmark.Run),
    ("copy", CopyBenchmark.Run),
    ("bundles", BundleBenchmark.Run),
    ("window", WindowBenchmark.RunCopy),
    ("layout", WindowBenchmark.RunLayout),
    ("widgets", WidgetBenchmark.Run),
    ("list", ListBenchmark.Run),
    ("mixer", SoundBenchmark.RunMixer),
    ("film", SoundBenchmark.RunFilm),
    ("json", JsonBenchmark.Run),
    ("scripts", ScriptFrameBenchmark.Run),
    ("lua", LuaBenchmark.Run),
    ("facade", FacadeBenchmark.RunCalls),
    ("mail", FacadeBenchmark.RunMail),
    ("answer", AnswerBenchmark.Run),
    ("tables", GameDataBenchmark.Run),
    ("manifests", UpdateBenchmark.RunManyFiles),
    ("download", UpdateBenchmark.RunLargeFile),
    ("publish", UpdateBenchmark.RunPublishing),
    ("creatures", BattleBenchmark.RunWalking),
    ("skills", SkillsBenchmark.Run),
    ("levels", LevelsBenchmark.Run),
    ("soak", LevelsBenchmark.RunSoak),
    ("connection", ConnectionBenchmark.Run),
    ("fight-tables", FightTablesBenchmark.Run),
    ("fight", FightBenchmark.Run),
];

foreach (var (name, run) in subjects)
    if (args.Length == 0 || args.Contains(name)) run();
