namespace Quendrix.Tests;

/// <summary>The sum that stands before everything that only grown-ups may do.</summary>
public abstract partial class GameTest
{
    protected static string Sum => Scene.Find("Question")!.Get<UiText>()!.text;

    protected static string AnswerToSum
    {
        get
        {
            var parts = Sum.Split(' ');
            int a = int.Parse(parts[0]), b = int.Parse(parts[2]);
            return (parts[1] == "+" ? a + b : a * b).ToString();
        }
    }

    protected static void PassGate()
    {
        Type(AnswerToSum + "\n");
        Seconds(0.7);
    }
}
