namespace Quendrix;

public partial class HomeScene
{
    /// <summary>Brings its picture to the middle, if the child has the lesson.</summary>
    public void ScrollToLesson(int number)
    {
        if (Object.Find($"Lessons/Lesson {number}") is { } card) ScroolToPos(card.LocalPosition.Y);
    }
}
