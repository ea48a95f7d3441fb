namespace Quendrix;

/// <summary>A line of words on the road of the traffic game. The model fills the words, the screen their objects.</summary>
public sealed class wordGroup(Json o) : TaskPart
{
    public string[] colors = o["words_color"].EachText();
    public string[] words = [], wordsUnjuble = [], wordsResult = [];
}
