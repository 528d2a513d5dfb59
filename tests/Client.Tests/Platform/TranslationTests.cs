/*
 * Asks the game's translator for texts and checks the answers, the failures and the labels that
 * are translated in place. The constructor gives the test switches two English texts, and every
 * test relies on them. Requests are answered only as the game steps on, so a test can change a
 * label between the request and its answer.
 */
namespace Client.Tests;

public sealed class TranslationTests : PlatformTest
{
    public TranslationTests() => Switches.Translations["en"] = new() { ["Hallo"] = "Hello", ["Burg"] = "Castle" };

    [Fact]
    public void Translations_are_found_by_place_and_by_name()
    {
        var set = Await<TessivTranslationSet>(done =>
            GameHelper.GetTranslator().translateNamedTexts([new("title", "Burg"), new("body", "Hallo")], done.Invoke, null));

        Assert.Equal("TessivTranslation:source auto target:en sourceText:Burg targetText:Castle", set.getByIndex(0).ToString());
        Assert.Equal("Hello", set.getByName("body").getText());
        // An index past the end gives an object that says it is null, not an exception.
        Assert.True(set.getByIndex(2).isNull());
    }

    [Fact]
    public void A_failure_brings_its_sources_back()
    {
        // "Turm" has no translation, and that one gap fails the whole request: "Hallo" comes back
        // untranslated too.
        var (error, sources) = Await<(TessivException, List<TessivTranslationSource>)>(done =>
            GameHelper.GetTranslator().translateTexts([new("Hallo"), new("Turm")], null, (error, failed) => done((error, failed))));

        Assert.Equal(TessivSDKConstant.ErrorCode.NotAvailable, error.getCode());
        Assert.Equal(["Hallo", "Turm"], sources.Select(source => source.getText()));
    }

    [Theory]
    [InlineData("nothing", "Hello")]
    [InlineData("another text", "Burg")]
    [InlineData("an empty answer", "Hallo")]
    [InlineData("a failure", "Hallo")]
    public void A_label_is_translated_in_place_unless_something_comes_between(string between, string expected)
    {
        if (between == "an empty answer")
            Switches.EmptyAnswers.Add(SdkRequest.Translate);
        if (between == "a failure")
            Switches.Failures[SdkRequest.Translate] = "500";
        var label = new SceneObject("label").Add<LanguageText>();
        label.text = "Hallo";

        ClientUtils.TranslatorSDK(label);
        // The answer for "Hallo" is still on its way. When it arrives the label shows another
        // text, which must not be overwritten with "Hello".
        if (between == "another text")
            label.text = "Burg";
        Step(5);

        Assert.Equal(expected, label.text);
    }
}
