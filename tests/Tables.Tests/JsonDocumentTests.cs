/*
 * Checks how JSON is parsed, read by kind, searched by pointer and released. Elements depend on
 * the Document they come from, so they must be read before it is disposed. Direct access throws on
 * a wrong kind or a missing member, while pointers fall back to a default.
 */
using rapidjson;

namespace Tables.Tests;

public sealed class JsonDocumentTests
{
    /// <summary>
    /// The big number does not fit an int, and the names with a slash and a tilde need escapes in a
    /// pointer.
    /// </summary>
    private const string Text = """{ "id": 7, "big": 5000000000, "rate": 0.5, "a/b": [ "x", { "~": true } ], "none": null }""";

    [Fact]
    public void ValuesAreReadOnlyAsTheirKind()
    {
        using var document = Document.Parse(Text);
        var root = document.Root;

        Assert.Equal((7, 5000000000, 0.5f), (root["id"].ToInt(), root["big"].ToLong(), root["rate"].ToFloat()));
        Assert.Equal("x", (string)root["a/b"][0]);
        Assert.Equal((false, false, true), (root["big"].IsInt(), root["id"].IsDouble(), root["none"].IsNull()));
        // ToString reads a string value and does not format others, so a number throws.
        Assert.Throws<InvalidCastException>(() => root["id"].ToString());
        Assert.Throws<KeyNotFoundException>(() => root["other"]);
        Assert.Throws<IndexOutOfRangeException>(() => root["a/b"][2]);
        Assert.Equal("Not Array Type.", Assert.Throws<InvalidOperationException>(() => root.GetArray()).Message);
        Assert.Equal("Not Object Type.", Assert.Throws<InvalidOperationException>(() => root["a/b"].HasMember("x")).Message);
    }

    [Fact]
    public void PointersResolveOrGiveTheDefault()
    {
        using var document = Document.Parse(Text);
        var root = document.Root;

        // In a pointer ~1 stands for a slash and ~0 for a tilde, so this goes to "a/b", its entry
        // 1 and the member "~".
        Assert.True(root.GetValueByPointer("/a~1b/1/~0", false));
        // An index with a leading zero is not an index, so the default comes back.
        Assert.Equal("none", root.GetValueByPointer("/a~1b/00", "none"));
        // The value is there but is a string, and a wrong kind gives the default too.
        Assert.Equal(-1, root.GetValueByPointer("/a~1b/0", -1));
        Assert.False(root.TryGetValueByPointer("/id/deeper", out var missing));
        Assert.True(missing.IsNull());
        // A pointer must begin with a slash; a malformed one throws even though a default is
        // given.
        Assert.Throws<InvalidPointerError>(() => root.GetValueByPointer("id", 0));
    }

    [Fact]
    public void ATableOfNamedMembersStillCountsThemAll()
    {
        using var document = Document.Parse(Text);

        using var members = document.Root.GetObject(new Dictionary<string, int> { ["rate"] = 0, ["other"] = 0 });

        Assert.Equal(["rate"], members.Keys);
        // The count covers the whole object, not just the one member that was asked for and found.
        Assert.Equal(5, members.MemberCount);
    }

    [Fact]
    public void BadTextsAndDisposedDocumentsFail()
    {
        var document = Document.Parse("[1]"u8.ToArray());
        var element = document.Root.GetArray()[0];
        document.Dispose();
        // A second Dispose must do nothing.
        document.Dispose();

        Assert.Throws<AlreadyDisposedDocumentError>(() => element.ToInt());
        Assert.Throws<DocumentParseError>(() => Document.Parse("{ no"));
        Assert.Throws<DocumentParseError>(() => Document.ParseFromFile("no/such/file.json"));
    }
}
