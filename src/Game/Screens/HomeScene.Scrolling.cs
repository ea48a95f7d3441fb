namespace Quendrix;

public partial class HomeScene
{
    /// <summary>Brings its picture to the middle, if the child has the lesson.</summary>
    public void ScrollToLesson(int number)
    {
        if (Object.GetAllBelow<LessonCard>().FirstOrDefault(card => card.Object.Name == $"Lesson {number}") is { } card) ScroolToPos(card.Object.LocalPosition.Y);
    }
}
