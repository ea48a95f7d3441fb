namespace Quendrix.Handlers;

public sealed partial class ChatMessage
{
    const float MessageFontSize = 26, DateFontSize = 16, NameFontSize = 19, LowestBubble = 45, BubbleCorner = 20;
    const float IconSide = 45, TalkerSide = 64, StickerSide = 128, TallestPicture = 240, WidestShare = 0.75f;

    static readonly Vec2 inset = new(16, 10), tailSize = new(30, 15), topLeft = new(0, 1);

    /// <summary>Holds the bubble, picture or sticker, and the sender's icon.</summary>
    SceneObject body = null!;
    Sprite highlight = null!;
    Sprite? bubble, tail, picture, icon;
    IQenText? t, dt, ft;
    MeshVisual? talker;
    (string Name, Color Color, bool IsShown) sender = ("", Color.Clear, false);

    public Color MessageColor
    {
        set
        {
            if (!bubble) return;
            bubble.Color = tail!.Color = value;
            t!.color = value.R + value.G + value.B > 1.8f ? ChatLook.Ink : Color.White;
            dt?.color = t.color.WithAlpha(0.7f);
        }
    }

    /// <summary>The room for a sender's icon beside the bubble.</summary>
    float IconRoom => talker ? TalkerSide : sender.Name == "" ? 0 : IconSide;

    /// <summary>A task's talk tells no time. What is said to the child stands in cream, beside the face of who says it.</summary>
    public void ShowAsTask(Picture? face)
    {
        dt?.gameObj.Destroy();
        dt = null;
        if (!Output) MessageColor = ColorUtils.Sand;
        if (face)
        {
            talker = MeshVisual.Create("Talker", body, Mesh.Quad(new(TalkerSide, TalkerSide), 1), face);
            talker.CropToFill();
        }
        LayOut();
    }

    /// <summary>Names the sender of somebody else's message in a public room.</summary>
    /// <param name="isShown">False keeps the room for the icon but shows neither icon nor name.</param>
    public void SetSender(string name, Color color, bool isShown)
    {
        if (sender == (name, color, isShown)) return;
        sender = (name, color, isShown);
        icon?.Object.Destroy();
        ft?.gameObj.Destroy();
        (icon, ft) = (null, null);
        if (isShown)
        {
            icon = UiSprites.CreateRounded("Icon", body, "circleR40", new(IconSide, IconSide), color);
            ChatLook.CreateLiteral(icon.Object, "Text", 21, ChatLook.Ink, TextAlignment.MiddleCenter, Vec2.One / 2).text = InitialsOf(name);
            if (bubble) ft = ChatLook.CreateLiteral(body, "From", NameFontSize, color, TextAlignment.UpperLeft, topLeft);
        }
        LayOut();
    }

    void Build()
    {
        body = new SceneObject("Body", Object);
        highlight = UiSprites.CreateRounded("MessageHightlight", Object, "circleR40", new(viewWidth, LowestBubble),
            ColorUtils.CreamShade.WithAlpha(0.45f), 8);
        highlight.Enabled = false;
        Object.Add<BoxCollider>();
        MessageType = dbm.type == DBMessage.MessageType.Text ? Type.Text : Type.Image;
        if (dbm.type == DBMessage.MessageType.Sticker && Emojis.Codes.Contains(dbm.text))
            picture = Emojis.Create("Sticker", body, dbm.text, StickerSide);
        else BuildBubble();
        LayOut();
        if (dbm is { type: DBMessage.MessageType.TaskMedia, path_to_media.Length: > 0 }) ChatLook.LoadPicture(Object, dbm.path_to_media, ShowPicture);
    }

    void BuildBubble()
    {
        bubble = UiSprites.CreateRounded("MessageBubble", body, "circleR40", new(LowestBubble, LowestBubble), Color.White, BubbleCorner);
        tail = Sprite.Create("Tail", body, UiSprites.Icons, "bubbleTail");
        (tail.Size, tail.Object.LocalEulerAngles) = (tailSize, new(0, 0, Output ? 225 : 135));
        t = ChatLook.CreateLiteral(body, "Text", MessageFontSize, ChatLook.Ink, TextAlignment.UpperLeft, topLeft);
        // Only a lesson's own texts may have tags.
        t.richText = dbm.from == TaskChatResult.Wizard;
        dt = ChatLook.CreateLiteral(body, "Date", DateFontSize, ChatLook.Ink, TextAlignment.UpperLeft, topLeft);
        MessageColor = Output ? ChatLook.Outgoing : ChatLook.Incoming;
    }

    /// <summary>The picture takes the place of its caption, which stays when there is none.</summary>
    void ShowPicture(Picture? loaded)
    {
        if (!loaded) return;
        foreach (var part in body.Children.ToArray()) part.Destroy();
        (bubble, tail, t, dt, ft, icon, talker) = (null, null, null, null, null, null, null);
        picture = Sprite.Create("Image", body, loaded);
        picture.Size = ChatLook.SizeWithin(loaded, new(WidestShare * viewWidth, TallestPicture));
        LayOut();
        onResized?.Invoke();
    }

    void LayOut()
    {
        Size = picture ? picture.Size : LayOutBubble();
        float indent = 1.5f * padding + (IconRoom == 0 ? 0 : IconRoom + padding / 2);
        body.LocalPosition = new((Output ? 1 : -1) * ((viewWidth - Size.X) / 2 - indent), 0, -1);
        icon?.Object.LocalPosition = new(-(Size.X + IconSide) / 2 - padding, (IconSide - Size.Y) / 2);
        talker?.Object.LocalPosition = new(-(Size.X + TalkerSide) / 2 - padding, (TalkerSide - Size.Y) / 2);
        highlight.Stretch(new(viewWidth - padding, Size.Y + padding / 2));
        Object.Get<BoxCollider>()!.Size = new(viewWidth, Size.Y, 0.1f);
    }

    /// <summary>The time stands beside the last line where that leaves room for it, and else below.</summary>
    Vec2 LayOutBubble()
    {
        float widest = WidestShare * viewWidth - IconRoom;
        Vec2 text = t!.Wrap(dbm.text, widest), time = dt?.Wrap(TimeText(), widest) ?? Vec2.Zero, name = ft?.Wrap(sender.Name, widest) ?? Vec2.Zero;
        float besideEnd = time.X == 0 ? 0 : EndOfLastLine() + padding + time.X;
        bool isBeside = besideEnd <= widest;
        float width = Math.Max(Math.Max(text.X, name.X), isBeside ? besideEnd : time.X);
        var size = new Vec2(width + 2 * inset.X, Math.Max(talker ? TalkerSide : LowestBubble, name.Y + text.Y + (isBeside ? 0 : 0.8f * time.Y) + 2 * inset.Y));

        bubble!.Stretch(size);
        var corner = new Vec3(inset.X - size.X / 2, size.Y / 2 - inset.Y, -0.1f);
        ft?.gameObj.LocalPosition = corner;
        // A single line beside a face stands in the middle of its bubble.
        float free = talker ? Math.Max(0, size.Y - text.Y - 2 * inset.Y) / 2 : 0;
        t!.gameObj.LocalPosition = corner - new Vec3(0, name.Y + free);
        dt?.gameObj.LocalPosition = new(size.X / 2 - inset.X - time.X, time.Y + 0.6f * inset.Y - size.Y / 2, -0.1f);
        tail!.Object.LocalPosition = new((Output ? 1 : -1) * (size.X / 2 - 6), 6 - size.Y / 2, 0.1f);
        return size;
    }

    float EndOfLastLine()
    {
        var label = t!.gameObj.Get<Label>()!;
        return label.Text == "" ? 0 : label.CharacterBox(label.Text.Length - 1).Right * label.Object.LocalScale.X;
    }
}
