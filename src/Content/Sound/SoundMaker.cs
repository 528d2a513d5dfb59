namespace Content;

/// <summary>Synthesises every sound and piece of music from its score, and writes the banks that say which event plays which.</summary>
internal sealed class SoundMaker : IMaker
{
    public string Name => "sound";

    public IEnumerable<string> Inputs => ["assets/audio", "src/Content/Sound"];

    public static ILookup<string, Tone> ReadInstruments(Workspace workspace) =>
        RecipeLine.Read(workspace, "assets/audio/instruments.txt").ToLookup(line => line.Name, line => new Tone(line));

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

        // A slip in the last score is told before the first is played.
        Work.Each(scores.Values, score => score.Compose(instruments));
        Work.Each(scores.Values, score => score.Render(instruments).Save(Path.Combine(folder, $"{score.Name}.wav")));
    }
}
