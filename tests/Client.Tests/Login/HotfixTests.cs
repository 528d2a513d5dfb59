/*
 * Runs hot fixes from the published table through download, check, unpacking and patching to the
 * restart, along with the ways in which they fail. Publish enters number 3 and the digest of an
 * archive in the configuration, and Serve also offers the archive on a MoodyServer, whose moods
 * spoil single downloads. AwaitInstallation and ReachServer follow the game over the restart. The
 * later tests use HotfixTrial, which decides before a start whether an installed hot fix may stay.
 * Both publishing helpers have to run before Start.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace Client.Tests;

/// <summary>Hot fixes through the real login chain. It has passed them once the server asks for a civilisation.</summary>
public sealed class HotfixTests : LoginTest
{
    private const int Number = 3;
    private const int DownloadFailed = 100018;
    private const int Unreachable = 100019;
    private const int InstallFailed = 1940001;
    private const string Packaged = "TessivGameConfig.json";

    private static readonly byte[] s_archive = Zip(("note.txt", "mended"u8.ToArray()));

    private MoodyServer? _moody;

    private static string Version => VersionUtil.AppVersion;

    private static string Folder => $"{VersionUtil.HotfixVersionPath}/{Number}";

    private static string Cached => Path.Combine(AppFolders.Temporary, "HotFix", Version, $"{Number}.zip");

    /// <summary>
    /// The first byte asked for in each download, in order of arrival. Its length is the number of
    /// downloads, and a value above 0 means that one was continued.
    /// </summary>
    private int?[] Ranges => [.. _moody!.Downloads.Select(download => download.From)];

    public override void Dispose()
    {
        // The download server goes first, and then the base class clears up the game.
        _moody?.Dispose();
        base.Dispose();
    }

    [Theory]
    [InlineData("1.0.5,3|1.0.5,4", 3, 4)]
    [InlineData("1.0.5,3|1.0.4,9", 3, 0)]
    [InlineData("1.0.5,3", 0, 0)]
    [InlineData("1.0.5,7|1.0.4,8|1.0.5,2|", 2, 0)]
    [InlineData("1.0.5,3|1.0.5,x|1.0.5,5,6|1.0.5,99999999999", 3, 0)]
    [InlineData(null, 0, 0)]
    public void The_table_names_one_number_for_everybody_and_one_for_the_white_list(string? table, int everybody, int whiteListed)
    {
        // The second entry belongs to the white list, which does not fall back on the number for
        // everybody: "1.0.5,3" gives it 0. In the fourth case both 7 and 2 are for this version
        // and everybody gets the later, 2. Entries with no number, a third part or a number too
        // large for an int are passed over.
        Assert.Equal(everybody, HotfixRelease.TargetNumber(table, "1.0.5", isWhiteListed: false));
        Assert.Equal(whiteListed, HotfixRelease.TargetNumber(table, "1.0.5", isWhiteListed: true));
    }

    [Theory]
    [InlineData("https://updates.example/1.zip", true)]
    [InlineData("http://127.0.0.1:80/1.zip", true)]
    [InlineData("http://[::1]/1.zip", true)]
    [InlineData("http://updates.example/1.zip", false)]
    [InlineData("http://127.0.0.1.updates.example/1.zip", false)]
    [InlineData("http://127.0.0.1@updates.example/1.zip", false)]
    [InlineData("file:///tmp/1.zip", false)]
    [InlineData("/Android/1.zip", false)]
    public void Plain_http_is_taken_only_from_this_machine(string url, bool isTaken) =>
        Assert.Equal(isTaken, new HotfixRelease(1, url, new string('a', 64)).Objection == null);

    [Fact]
    public void A_hot_fix_of_the_local_server_is_patched_in_and_used_after_the_restart()
    {
        var packaged = Path.Combine(AppFolders.Content, Packaged);
        // Two line breaks at the end leave the JSON valid but make the file differ from the
        // packaged one.
        byte[] mended = [.. File.ReadAllBytes(packaged), .. "\n\n"u8];
        var archive = Zip(
            ($"{Packaged}.patch", BinaryPatch.Create(File.ReadAllBytes(packaged), mended)),
            ("assets/settings.json", "{}"u8.ToArray()),
            ("assets/ui/UI_IF_Loading.xml", WithMark("ui/login/UI_IF_Loading.xml")));
        Files.Write(Path.Combine(DataFolder, "server", "hotfix", "Android", Version, $"{Number}.zip"), archive);
        // A leftover in the target folder must not become part of the new hot fix, so the folder
        // has to be emptied before unpacking.
        Files.Write(Path.Combine(Folder, "stale.txt"), "left by an attempt that was cut short");
        Publish(archive);
        var counts = Listen(
            CmdConstant.HotfixUnCompress, CmdConstant.HotfixUnCompressProgress, CmdConstant.HotfixPatch, CmdConstant.HotfixPathcProgress);
        var bytes = Listen(CmdConstant.HotfixStartDownload, CmdConstant.HotfixDownloadProgress);

        Start();
        AwaitInstallation();

        // Each stage reports its total and then its progress: 3, 1, 2, 3 for unpacking, and the
        // same for patching. Patching counts all three files, although only one of them is a
        // patch.
        Assert.Equal([3, 1, 2, 3, 3, 1, 2, 3], counts.Select(count => count.BodyAs<long>()));
        Assert.Equal((CmdConstant.HotfixStartDownload, archive.Length), (bytes[0].Name, bytes[0].BodyAs<int>()));
        Assert.Equal(archive.Length, bytes[^1].BodyAs<int>());
        // The packaged path is asked for, yet the patched content has to come back.
        Assert.Equal(mended, CoreUtils.assetService.LoadFile(packaged, true));
        Assert.NotNull(LoosePath.Find("UI_IF_Loading/mended"));
        Assert.False(File.Exists(Path.Combine(Folder, "stale.txt")));
        Assert.False(Directory.Exists(Path.Combine(AppFolders.Temporary, "Hotfix")));
        Assert.Contains($"\"{VersionUtil.HotFixKey}\": \"i:{Number}\"", File.ReadAllText(Path.Combine(DataFolder, "preferences.json")));
    }

    [Theory]
    [InlineData(Mood.BreaksOff, 40)]
    [InlineData(Mood.Fails, 0)]
    [InlineData(Mood.SendsWrongRange, 0)]
    public void A_failed_download_is_told_and_continued_where_it_stopped(Mood mood, int resumedAt)
    {
        Serve(s_archive, mood);

        Start();
        Answer(Text(DownloadFailed), ConfirmButton);
        AwaitInstallation();

        // After breaking off at 40 bytes the download goes on at 40. Where nothing usable arrived,
        // it begins at 0 again.
        Assert.Equal([0, resumedAt], Ranges);
    }

    [Theory]
    [InlineData("part", Mood.Honest, new[] { 50 })]
    [InlineData("part", Mood.IgnoresRange, new[] { 50 })]
    [InlineData("part", Mood.RefusesRange, new[] { 50, 0 })]
    [InlineData("part", Mood.Corrupts, new[] { 50, 0 })]
    [InlineData("whole", Mood.Honest, new int[0])]
    [InlineData("longer", Mood.Honest, new[] { 0 })]
    [InlineData("another", Mood.Honest, new[] { 0 })]
    public void What_an_earlier_start_has_downloaded_is_used_as_far_as_it_is_sound(string cached, Mood mood, int[] ranges)
    {
        // No message is answered in this test, so the game has to recover by itself. A part is
        // continued at 50, and begun anew at 0 if the range is refused or the digest fails. A
        // whole archive needs no download. One byte too many, or the right length with wrong
        // bytes, costs a full one.
        Serve(s_archive, mood);
        Files.Write(Cached, cached switch
        {
            "part" => s_archive[..50],
            "whole" => s_archive,
            "longer" => [.. s_archive, 0],
            _ => new byte[s_archive.Length],
        });

        Start();
        AwaitInstallation();

        Assert.Equal(ranges.Cast<int?>(), Ranges);
        Assert.Equal("mended", File.ReadAllText(Path.Combine(Folder, "note.txt")));
    }

    [Fact]
    public void An_archive_that_is_not_there_yet_can_be_asked_for_again()
    {
        Publish(s_archive);

        Start();
        // The file is put in place while the message is open: later than the failure, but before
        // the answer that starts the next attempt.
        StepUntil(() => LoosePath.Find(ConfirmButton) != null);
        Files.Write(Path.Combine(DataFolder, "server", "hotfix", "Android", Version, $"{Number}.zip"), s_archive);
        Answer(Text(Unreachable), ConfirmButton);

        AwaitInstallation();
    }

    [Fact]
    public void An_archive_that_stays_away_does_not_keep_the_player_out()
    {
        Publish(s_archive);

        Start();
        Answer(Text(Unreachable), CancelButton);

        ReachChoice();
        Assert.Equal(0, VersionUtil.HotfixNumber);
    }

    [Theory]
    [InlineData("forged", 3)]
    [InlineData("no archive", 3)]
    [InlineData("no files", 3)]
    [InlineData("escapes", 3)]
    [InlineData("patch of another file", 1)]
    [InlineData("patch of no file", 1)]
    [InlineData("patch without a name", 1)]
    public void A_bad_hot_fix_keeps_the_old_version_and_lets_the_player_go_on(string fault, int downloads)
    {
        // Hot fix 1 is in use beforehand, so the test can see that a failed installation leaves it
        // alone.
        VersionUtil.HotfixNumber = 1;
        var inUse = Path.Combine(VersionUtil.HotfixRuntimePath, "note.txt");
        Files.Write(inUse, "old");
        var patch = BinaryPatch.Create(new byte[64], new byte[64]);
        // The first four faults cost three downloads before the game gives up, the faulty patches
        // only one. "../1/note.txt" would lead from folder 3 into the hot fix in use. "...patch"
        // without its ending .patch leaves "..", which names no file.
        Serve(fault switch
        {
            "forged" => Zip(("note.txt", "forged"u8.ToArray())),
            "no archive" => new byte[200],
            "no files" => Zip(),
            "escapes" => Zip(("good.txt", [1]), ("../1/note.txt", [1])),
            "patch of another file" => Zip(("good.txt", [1]), ($"{Packaged}.patch", patch)),
            "patch of no file" => Zip(("absent.bin.patch", patch)),
            _ => Zip(("...patch", patch)),
        });
        // Serve has published the digest of the forged archive itself. The digest of the good one
        // replaces it, so that the two no longer match.
        if (fault == "forged")
            Publish(s_archive);

        Start();
        Answer(Text(InstallFailed), CancelButton);
        ReachChoice();

        Assert.Equal((1, "old", downloads), (VersionUtil.HotfixNumber, File.ReadAllText(inUse), Ranges.Length));
        Assert.False(Directory.Exists(Folder));
        Assert.All(TakeExceptions(), error => Assert.Contains(nameof(InvalidDataException), error));
    }

    [Fact]
    public void A_folder_that_cannot_be_written_is_told_and_can_be_tried_again()
    {
        Serve(s_archive);
        // A file with the name of the folder makes creating the folder fail until the test deletes
        // it.
        Files.Write(VersionUtil.HotfixVersionPath, "a file in the place of the folder");

        Start();
        StepUntil(() => LoosePath.Find(ConfirmButton) != null);
        Assert.Equal(0, VersionUtil.HotfixNumber);
        File.Delete(VersionUtil.HotfixVersionPath);
        Answer(Text(InstallFailed), ConfirmButton);

        AwaitInstallation();
        Assert.NotEmpty(TakeExceptions());
    }

    [Theory]
    [InlineData("no digest", 0)]
    [InlineData("newer", 4)]
    public void Nothing_is_fetched_without_a_digest_or_to_go_back(string reason, int installed)
    {
        VersionUtil.HotfixNumber = installed;
        Serve(s_archive);
        // Serve has entered the digest, so it can be removed only afterwards.
        if (reason == "no digest")
            Config.update.hotfixDigests.Clear();

        Start();
        ReachChoice();

        Assert.Equal((installed, 0), (VersionUtil.HotfixNumber, Ranges.Length));
    }

    /// <summary>
    /// Proper ends do not count against a hot fix, and a single killed start is forgiven. A second
    /// one, or one start with a logged exception, brings number 1 back.
    /// </summary>
    [Theory]
    [InlineData(3, "closed", "closed", "killed", "closed")]
    [InlineData(1, "broken")]
    [InlineData(1, "killed", "killed")]
    public void One_that_does_not_lead_into_the_town_gives_way_to_the_one_before_and_stays_away(int left, params string[] ends)
    {
        Files.Write(Path.Combine(VersionUtil.HotfixVersionPath, "1", "note.txt"), "old");
        Files.Write(Path.Combine(Folder, "note.txt"), "new");
        // Number 1 has to be in use before Install, so that there is one to return to.
        VersionUtil.HotfixNumber = 1;
        HotfixTrial.Install(Number);
        Array.ForEach(ends, EndAStart);

        Serve(s_archive);
        HotfixTrial.Judge();
        Start();
        ReachServer();

        // The server still offers number 3. No download shows that a rejected hot fix is not
        // fetched again.
        Assert.Equal((left, 0), (VersionUtil.HotfixNumber, Ranges.Length));
    }

    [Fact]
    public void One_that_the_disk_has_damaged_is_installed_anew_and_no_other_stays()
    {
        Files.Write(Path.Combine(VersionUtil.HotfixVersionPath, "1", "note.txt"), "old");
        VersionUtil.HotfixNumber = 1;
        Serve(s_archive);
        Start();
        AwaitInstallation();
        ChooseCivilisation();
        WaitFor(UI.s_mainInterface);
        // Reaching the town proves the new hot fix, and only then is the folder of the old one
        // deleted.
        StepUntil(() => !Directory.Exists(Path.Combine(VersionUtil.HotfixVersionPath, "1")), "the old one to be deleted");
        Quit();

        // Emptying an installed file stands for the damage. Judge then falls back to 0, because
        // number 1 is gone. Unlike a hot fix that failed its trial, this one may be installed
        // again.
        File.WriteAllBytes(Path.Combine(Folder, "note.txt"), []);
        HotfixTrial.Judge();
        Assert.Equal(0, VersionUtil.HotfixNumber);
        Config.update.hotfixUrl = _moody!.Url;
        Publish(s_archive);
        Start();
        StepUntil(() => VersionUtil.HotfixNumber == Number, "the hot fix to be installed again");

        Assert.Equal("mended", File.ReadAllText(Path.Combine(Folder, "note.txt")));
    }

    [Fact]
    public void A_reload_during_a_download_starts_no_second_one()
    {
        Serve(s_archive, Mood.Stalls);
        var checks = Listen(CmdConstant.HotfixUpteCheck);
        Start();
        // The first download has to be under way, and stalled, before the reload, or there would
        // be nothing to start twice.
        StepUntil(() => Ranges.Length == 1);

        Send(CmdConstant.ReloadGame);
        StepUntil(() => checks.Count == 2);

        Assert.Single(Logged, line => line.StartsWith("Download HotFix File:", StringComparison.Ordinal));
    }

    private static byte[] Zip(params (string Name, byte[] Bytes)[] files)
    {
        using var bytes = new MemoryStream();
        // The archive writes its directory when it is disposed, so this block has to end before
        // the bytes are taken.
        using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create))
        {
            foreach (var (name, content) in files)
            {
                // Closed at the end of each round, because an archive being created allows only
                // one open entry at a time.
                using var entry = archive.CreateEntry(name).Open();
                entry.Write(content);
            }
        }

        return bytes.ToArray();
    }

    /// <summary>A shipped template with one more child, "mended".</summary>
    private static byte[] WithMark(string template)
    {
        var text = File.ReadAllText(Path.Combine(AppFolders.Content, template));
        // The last closing tag is that of the root, so the mark becomes the root's last child.
        return Encoding.UTF8.GetBytes(text.Insert(text.LastIndexOf("</", StringComparison.Ordinal), """<rect name="mended"/>"""));
    }

    private static void Publish(byte[] archive)
    {
        Config.update.hotfixVersion = $"{Version},{Number}|";
        // The key repeats the table entry without its bar. The digest is that of the archive given
        // here, which need not be the one that is served.
        Config.update.hotfixDigests[$"{Version},{Number}"] = Convert.ToHexStringLower(SHA256.HashData(archive));
    }

    /// <summary>Starts the game, and ends it before the town.</summary>
    private void EndAStart(string how)
    {
        var preferences = Path.Combine(DataFolder, "preferences.json");
        Boot();
        if (how == "broken")
            Log.Exception(new InvalidDataException());
        // Takes the logged exception away, so that it does not turn up in a later check of the
        // test.
        TakeExceptions();
        // The preferences are read before Quit, which records a proper end. Writing them back for
        // "killed" makes it look as if Quit had not run, and Open then loads what is on the disk.
        var saved = File.ReadAllBytes(preferences);
        Quit();
        if (how == "killed")
            File.WriteAllBytes(preferences, saved);
        Preferences.Open(preferences);
    }

    private void Serve(byte[] archive, params Mood[] moods)
    {
        _moody = new MoodyServer(archive);
        // Moods are used up one per download, in this order. Without any left the server behaves,
        // which is why the retries succeed.
        Array.ForEach(moods, _moody.Moods.Enqueue);
        Config.update.hotfixUrl = _moody.Url;
        Publish(archive);
    }

    // The restart makes a new facade, which the listeners of the test do not hear.
    private void AwaitInstallation()
    {
        // The facade is remembered before the wait, or a quick restart could be missed.
        // ReachServer comes last, so that it listens on the new facade.
        var before = Facade;
        StepUntil(() => VersionUtil.HotfixNumber == Number, "the hot fix to be installed");
        StepUntil(() => Facade != before, "the restart");
        ReachServer();
    }

    private void ReachServer()
    {
        var events = Listen(CmdConstant.LoginEvent);
        // Looks at the latest event only, so 1038 has to be the last one heard at the end of a
        // step.
        StepUntil(() => events is [.., { Type: "1038" }], "the new chain to reach the server");
    }
}
