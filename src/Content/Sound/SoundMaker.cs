namespace Content;

/// <summary>Synthesises every sound and piece of music from its score, and writes the banks that say which event plays which.</summary>
internal sealed class SoundMaker : IMaker
{
    private const string Instruments = "assets/audio/instruments.txt";

    public string Name => "sound";

    public IEnumerable<string> Inputs => ["assets/audio", "src/Content/Sound"];

    public static ILookup<string, Tone> ReadInstruments(Workspace workspace) =>
        RecipeLine.Read(workspace, Instruments).ToLookup(line => line.Name, line => new Tone(line));

    public static List<Score> ReadScores(Workspace workspace) =>
        Score.Read([.. RecipeLine.Read(workspace, "assets/audio/music"), .. RecipeLine.Read(workspace, "assets/audio/sounds")]);

    public void Make(Workspace workspace, string output)
    {
        var folder = Directory.CreateDirectory(Path.Combine(output, "audio")).FullName;
        var instruments = ReadInstruments(workspace);
        var scores = ReadScores(workspace).ToDictionary(score => score.Name);
        var known = BankSource.KnownIn(RecipeLine.Read(workspace, "assets/audio", BankSource.Pattern)).ToHashSet();
        foreach (var file in workspace.Files("assets/audio", BankSource.Pattern))
        {
            var bank = BankSource.Compile(RecipeLine.Read(workspace, file), scores, known);
            File.WriteAllText(Path.Combine(folder, $"{Path.GetFileName(file).Split('.')[0]}.json"), bank.ToJsonString());
        }

        // The lines of a name sound together, so one with a slip in its name would be missing from the rest.
        var played = scores.Values.SelectMany(score => score.Instruments).ToHashSet();
        if (RecipeLine.Read(workspace, Instruments).Find(line => !played.Contains(line.Name)) is { } silent)
            throw silent.Error($"no score plays '{silent.Name}'");

        // A slip in the last score is told before the first is played.
        Work.Each(scores.Values, score => score.Compose(instruments));
        Work.Each(scores.Values, score => score.Render(instruments).Save(Path.Combine(folder, $"{score.Name}.wav")));
    }
}
