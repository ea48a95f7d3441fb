namespace Quendrix;

/// <summary>The kinds of screens that the back key knows.</summary>
public enum SceneType
{
    None, Home, About, HowToPlay, Info, TextStory, Settings, DevSettings, Language,
    Lesson, LessonInfo, LessonResult, UserInfo, Music, Rate, Share, Paper,
    /// <summary>Stands for whatever a system lesson shows.</summary>
    Dummy = 18,
    Avatars, Chat,
}
