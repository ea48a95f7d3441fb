namespace Quendrix;

public partial class BubbleUI_Script
{
    const int LargestFont = 45, LargestSmallFont = 30, SmallestFont = 8;

    float largestFont = LargestFont;
    bool isBrokenEvenly;

    /// <summary>Replaces the texts; the body keeps its size.</summary>
    /// <param name="fitSize">The room for the texts, where that isn't the whole bubble.</param>
    /// <param name="bNotSetPos">The bubble keeps the place to which it was moved.</param>
    public void BubbleAllUpdate(string sText, string? answerText = "", Vec2 fitSize = default, bool bNotSetPos = false)
    {
        if (title is null) return;
        BodySize = _fitSize;
        (GetTitleText, SubTitleText) = Split(sText);
        GetAnswerText = answerText is ['\n', .. var rest] ? rest : answerText ?? "";
        subtitle = Fill(subtitle, "subTextUI", SubTitleText);
        answer = Fill(answer, "answText", GetAnswerText);
        if (subtitle is not null && subTitleColorStr != "") subtitle.color = ColorUtils.HexToColor(subTitleColorStr, "bubble");
        Configure(title);
        title.alignment = _textAlignment;
        title.text = GetTitleText;

        FitTexts(RoomIn(fitSize == Vec2.Zero ? _fitSize : fitSize));
        if (!bNotSetPos) Object.LocalPosition = new(0, 0, Object.LocalPosition.Z);
        body.Object.LocalPosition = Vec3.Zero;
    }

    /// <summary>Replaces the content by a title alone and resizes the bubble.</summary>
    /// <param name="sText">The text that it has when empty.</param>
    /// <param name="fitSize">Without a height it stays as high as its text was.</param>
    public void BubbleUpdateFitText(string sText = "", Vec2 fitSize = default)
    {
        if (title is null) return;
        if (fitSize.X <= 0) fitSize = fitSize.WithX(_fitSize.X);
        if (fitSize.Y <= 0) fitSize = fitSize.WithY(title.TextContainerSize.Y + _padding.Y + _padding.W);
        GetTitleText = sText == "" ? GetTitleText : TextUtils.PreprocessText(sText);
        BodySize = fitSize;
        if (subtitle is not null) subtitle.Visible = false;
        if (answer is not null) answer.Visible = false;
        Configure(title);
        title.TextContainerSize = RoomIn(fitSize).Size;
        title.FontSize(40, SmallestFont);
        title.text = GetTitleText;
        body.Object.LocalPosition = Vec3.Zero;
        title.gameObj.LocalPosition = new(0, 0, -1);
    }

    static (string Title, string Subtitle) Split(string text)
    {
        int bracket = text.IndexOf('[', StringComparison.Ordinal);
        return bracket <= 0 ? (text, "") : (text[..bracket], text[bracket..].Replace("[", "").Replace("]", ""));
    }

    Rect RoomIn(Vec2 size) => Rect.FromEdges(_padding.X - size.X / 2, _padding.W - size.Y / 2, size.X / 2 - _padding.Z, size.Y / 2 - _padding.Y);

    /// <summary>Made when it is needed first; hidden while it is empty.</summary>
    IQenText? Fill(IQenText? text, string name, string value)
    {
        if (value == "")
        {
            if (text is not null) text.Visible = false;
            return text;
        }
        text ??= CreateText(name);
        text.Visible = true;
        text.color = title!.color;
        text.alignment = TextAlignment.MiddleCenter;
        Configure(text);
        text.text = value;
        return text;
    }

    void Configure(IQenText text)
    {
        text.FitMode = fitMode;
        text.NotBoxColliderForAllTextOnTextLink = NotBoxColliderForAllTextOnTextLink;
        text.TextLinkColor = text == title || linkColorStr != "" ? linkColorStr : title!.TextLinkColor;
    }

    /// <summary>One below the other in the middle of the room, as large as all of them fit, the smaller ones in proportion.</summary>
    void FitTexts(Rect room)
    {
        float gap = IsShown(subtitle) ? _padding.Y / 2 : 0;
        float size = Math.Min(largestFont, WholeWordSize(title!, room.Width)), height = HeightAt(size);
        if (room.Height > 0 && height > 1.5f * room.Height)
            height = HeightAt(size = MathF.Ceiling(size / ((height / room.Height - 1) / 3 + 1)));
        while (height > room.Height && size > SmallestFont) height = HeightAt(--size);

        float top = room.Center.Y + height / 2;
        Put(title, 0);
        Put(subtitle, gap);
        Put(answer, size / 6);
        if (isBrokenEvenly) title!.BreakEvenly();

        float HeightAt(float size)
        {
            float sum = Measure(title!, size, room.Width);
            if (IsShown(subtitle)) sum += gap + Measure(subtitle!, SmallSize(size, subFontScaleDef), room.Width);
            if (IsShown(answer)) sum += size / 6 + Measure(answer!, SmallSize(size, answerFontScaleDef), room.Width);
            return sum;
        }

        void Put(IQenText? text, float space)
        {
            if (!IsShown(text)) return;
            float height = text!.preferredHeight;
            top -= space + height;
            text.TextContainerSize = new(room.Width, height);
            text.gameObj.LocalPosition = new(room.Center.X, top + height / 2, -1);
        }
    }

    /// <summary>From now on no word of the title stands alone on the last line.</summary>
    public void BreakEvenly()
    {
        isBrokenEvenly = true;
        title!.BreakEvenly();
    }

    /// <summary>How high it is at a size, or at the largest one below it that tears no word.</summary>
    static float Measure(IQenText text, float size, float width)
    {
        text.FontSize(Math.Clamp(size, 1, WholeWordSize(text, width)));
        text.TextContainerSize = new(width, 0);
        return text.preferredHeight;
    }

    static float WholeWordSize(IQenText text, float width)
    {
        float wide = text.GetPreferredValues(TextUtils.GetLongestWordFromString(text.text)).X;
        return wide > 0 ? Math.Max(SmallestFont, MathF.Floor(text.fontSize * width / wide)) : LargestFont;
    }

    static bool IsShown(IQenText? text) => text is { Visible: true };

    static float SmallSize(float titleSize, float scale) => Math.Clamp((int)(titleSize / scale), SmallestFont, LargestSmallFont);

    public int GetFontSize() => (int)(title?.fontSize ?? 0);

    public void ForceSetFontSize(float fontSize)
    {
        if (title is null) return;
        answerFont = fontSize;
        title.FontSize(fontSize);
        title.text = GetTitleText;
    }

    /// <summary>Fits the text with the largest font size between the two.</summary>
    public void ForceSetFontSize(float fontSizeMax, float fontSizeMin)
    {
        if (title is null) return;
        largestFont = fontSizeMax;
        title.FontSize(fontSizeMax, fontSizeMin);
    }
}
