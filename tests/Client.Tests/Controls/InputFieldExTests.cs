using Engine.UI;

namespace Client.Tests;

public class InputFieldExTests : TextControlTest
{
    private static readonly KeyModifiers s_ctrl = OperatingSystem.IsMacOS() ? KeyModifiers.Command : KeyModifiers.Control;

    [Fact]
    public void AnEmojiIsOneCharacterInsideAndItselfOutside()
    {
        var field = Edit(emoji: true);
        field.characterLimit = 3;

        // Grin takes two UTF-16 units but counts once towards the limit: a, b and the emoji make
        // 3, so c is dropped.
        Type("ab" + Grin + "c");
        Assert.Equal(("ab\uE030", "ab\u2001"), (field.text, field.textComponent!.text));
        Assert.Same(GrinSprite, Assert.Single(ImagesOf(field.textComponent)).Sprite);

        Press(Key.Left, KeyModifiers.Shift);
        Press(Key.X, s_ctrl);
        Assert.Equal(Grin, Device.Clipboard);
        Assert.Empty(ImagesOf(field.textComponent));

        Press(Key.Home);
        Press(Key.V, s_ctrl);
        Assert.Equal("\uE030ab", field.text);
    }

    [Fact]
    public void AScrolledFieldShowsThePicturesOfItsVisiblePart()
    {
        var field = Edit(emoji: true);

        // The field is five ideographs wide and shows the end of the text, so the first emoji is
        // out of view and gets no picture. 五六 ends at -10, and the second picture's centre lies 13
        // further on, at 3.
        Type(Grin + "一二三四五六" + Grin + "七");

        Assert.Equal("五六\u2001七", field.textComponent!.text);
        Assert.Equal(3, Assert.Single(ImagesOf(field.textComponent)).Object.LocalPosition.X);
    }

    [Fact]
    public void TypedMarkupIsShownAsTyped()
    {
        var field = Edit(emoji: true);
        field.textComponent!.RectTransform.Width = 500;

        Type("<href=a><b>x</b></href>");

        Assert.Equal(field.text.Length * 4, field.textComponent.Mesh.VertexCount);
    }

    [Fact]
    public void APlainFieldTurnsEmojiIntoSpacesAndStillValidates()
    {
        var field = Edit(emoji: false);

        // One space replaces each UTF-16 unit: two for Grin, one for the wide comma and one for ©,
        // hence four.
        field.text = "a" + Grin + "，©b";
        Assert.Equal("a    b", field.text);

        field.contentType = InputField.ContentType.IntegerNumber;
        field.text = "1a©2";
        Assert.Equal("12", field.text);
    }

    [Fact]
    public void ASpecialCharacterFiresOnlyWhenTypedByItself()
    {
        var field = Edit(emoji: true);
        var fired = "";
        field.characterLimit = 4;
        field.InitSpecialChar("@#", added => fired += added);

        Type("@");
        Type("x");
        Type("a@");
        // The text is full at 4 characters, so # is not stored, yet it still fires. The @ in "a@"
        // is stored but does not fire, because it came together with another character.
        Type("#");

        Assert.Equal(("@#", "@xa@"), (fired, field.text));
    }

    [Fact]
    public void TheCaretIsRememberedAfterTheEdit()
    {
        var field = Edit(emoji: true);
        Type("abc");
        Press(Key.Left);
        Press(Key.Return);

        var place = field.GetLastCarePos();
        field.text = field.text.Insert(place, Grin);
        field.SetLastCarePos(place + 1);
        Assert.Equal(("ab\uE030c", 3, 3), (field.text, field.GetLastCarePos(), field.caretPosition));

        field.text = "a";
        Assert.Equal(1, field.GetLastCarePos());
    }

    private InputFieldEx Edit(bool emoji)
    {
        var box = Add(new Image());
        var field = box.Object.Add(new InputFieldEx { m_isSupportEmoji = emoji, textComponent = Add(new LinkImageText(), box.Object) });
        field.ActivateInputField();
        Step();
        return field;
    }

    private void Type(string text)
    {
        InputFeed.Type(text);
        Step();
    }

    private void Press(Key key, KeyModifiers modifiers = KeyModifiers.None)
    {
        InputFeed.PressKey(key, modifiers);
        Step();
    }
}
