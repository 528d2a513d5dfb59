/*
 * Checks the sound synthesis in two ways: it measures rendered samples for pitch, level, clipping
 * and clicks, and it feeds in faulty scores and banks to see that the error names the right line.
 * Short scores go through Render, which reads them as tune.txt and plays them with the checkout's
 * real instruments.
 */
namespace Content.Tests;

public sealed class SynthesisTests
{
    /// <summary>
    /// Must stay above s_instruments, which is read from it.
    /// </summary>
    private static readonly Workspace s_checkout = Workspace.Find();
    private static readonly ILookup<string, Tone> s_instruments = SoundMaker.ReadInstruments(s_checkout);

    [Theory]
    [InlineData("harp", "a5", 880)]
    [InlineData("lute", "e3", 164.81)]
    [InlineData("flute", "f#5", 739.99)]
    [InlineData("horn", "bb3", 233.08)]
    public void Instruments_are_in_tune(string instrument, string note, double hertz)
    {
        // Half a second is measured; a shorter render would make the slice throw.
        var samples = Render($"note level=-20\n  {instrument} \"{note}\"").Left[..(Track.Rate / 2)];
        // Tries 41 pitches from 100 cents below the note to 100 above and keeps the strongest. At
        // 880 Hz the 10 cents allowed are about 5 Hz.
        var cents = Enumerable.Range(-20, 41).Select(step => step * 5)
            .MaxBy(offset => Strength(samples, hertz * Math.Pow(2, offset / 1200.0)));
        Assert.InRange(cents, -10, 10);
    }

    [Fact]
    public void Every_sound_has_its_level_does_not_clip_and_ends_or_loops_without_a_click() =>
        Work.Each(SoundMaker.ReadScores(s_checkout), score =>
    {
        var track = score.Render(s_instruments);
        var level = Loudness.Measure(track, score.IsLoop);
        // A loop goes on from its last sample to its first, another sound to silence. That jump is
        // judged against the mean step between neighbouring samples, so a livelier sound may end
        // on a larger one.
        var jump = MathF.Abs(track.Left[^1] - (score.IsLoop ? track.Left[0] : 0));
        var usual = track.Left.Zip(track.Left.Skip(1), (a, b) => MathF.Abs(a - b)).Average();
        Assert.True(MathF.Abs(level - score.Level) < 1, $"{score.Name} is at {level} dB");
        Assert.True(track.Peak() <= Loudness.Ceiling, $"{score.Name} clips");
        Assert.True(jump <= usual * 8, $"{score.Name} clicks");
    });

    [Theory]
    [InlineData("harp \"d4 e4 | f4 g4 a4 |\"", "bar 1 is not 3 steps long")]
    [InlineData("harp \"h4\"", "'h4' is no note")]
    [InlineData("harp \"1 2\" chords=C from=c3", "2 is no tone of a chord")]
    [InlineData("harp \"$a\"", "no phrase '$a'")]
    [InlineData("kazoo \"c4\"", "no instrument 'kazoo'")]
    public void A_slip_in_a_score_names_its_line(string part, string problem)
    {
        var error = Assert.Throws<ContentException>(() => Render($"tune level=-20 bar=3\n  {part}"));
        Assert.StartsWith("tune.txt(2)", error.Message);
        Assert.Contains(problem, error.Message);
    }

    [Theory]
    [InlineData("tune level=-20\n  $a \"c4 h4\"\n  harp \"$a\"", "tune.txt(2)", "'h4' is no note")]
    [InlineData("tune level=-20 tempo=0\n  harp \"c4\"", "tune.txt(1)", "must be more than 0")]
    [InlineData("tune level=-20 loop=9999\n  harp \"c4\"", "tune.txt(1)", "the loop")]
    public void A_slip_is_told_where_it_was_made(string score, string place, string problem)
    {
        var error = Assert.Throws<ContentException>(() => Render(score));
        Assert.StartsWith(place, error.Message);
        Assert.Contains(problem, error.Message);
    }

    [Theory]
    [InlineData("scale.zoom=\"0: 1, 9: 0 inQaud\"")]
    [InlineData("when.wra=no")]
    public void A_bank_that_the_game_could_not_play_is_refused(string setting)
    {
        var lines = RecipeLine.Parse("a.bank.txt", $"click set.war=no\nclick {setting}");
        var fault = Assert.Throws<ContentException>(() => BankSource.Compile(lines, new Dictionary<string, Score>(), ["war", "zoom"]));
        Assert.StartsWith("a.bank.txt(2)", fault.Message);
    }

    private static Track Render(string text) => Score.Read(RecipeLine.Parse("tune.txt", text))[0].Render(s_instruments);

    /// <summary>
    /// Sums the samples against a pointer turning at the given frequency; taking the magnitude
    /// makes the phase of the note matter little.
    /// </summary>
    private static double Strength(float[] samples, double hertz) => samples.Index()
        .Aggregate(System.Numerics.Complex.Zero, (sum, sample) =>
            sum + System.Numerics.Complex.FromPolarCoordinates(sample.Item, sample.Index * hertz * Math.Tau / Track.Rate)).Magnitude;
}
