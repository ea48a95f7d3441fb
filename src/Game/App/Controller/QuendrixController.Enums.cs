namespace Quendrix;

public partial class QuendrixController
{
    /// <summary>The app's own screens that are played as lessons.</summary>
    public enum SystemLesson
    {
        None = -1,
        MusicScene, VideoScene, DefaultMusic, ShareScene, WizardScene, UserInfo, RateScene, WelcomeScene,
        NotifyScene, EncourageScene, PaperScene, LabScene, StoryScene, AllScenes, Shop
    }

    public enum DirectionMode { None, Horizontal, Vertical, Both }

    public enum ShowDoneMode { None, Default, DoneButtonClick, UpButtonClick, ThumbnailEffect }

    public enum TransitionMode { None, ForceOverlay, Norm, GroupScore, Empty }

    /// <summary>What the lesson's navigation bar shows.</summary>
    public enum NaviMode { None, Task, Pause, DoneQ, Done, LResult, LInfo, Video, LInfo_NoTasks }

    /// <summary>How a picture fits its frame.</summary>
    public enum Fit { Best, Height, Width, Stretch }

    public enum ScoreColors { Yellow, White, ColdGray }

    public enum DifficultySelectorColors
    {
        LevelBack, LevelText, LevelTextSelected, LevelTextDisabled, PanelText, PanelTextHighlighted, SwipeButton
    }

    public enum ButtonColors
    {
        Red, RedDisabled, Blue, BlueDisabled, BlueDarked, BlueLight, Green, GreenDisabled, GreenLight,
        Yellow, YellowDisabled, Gray, Black, Brown
    }

    /// <summary>The entries of the palette.</summary>
    public enum QuendrixColors
    {
        Red, Blue, BlueLight, Green, Yellow, White, ShadeWhite, WhiteTransp, ColdGray, WarmGray,
        Black, DarkBlack, BlackTransp, Cyan, Brown, DarkBrown, BrownTransp, ColdBrown, WarmBrown,
        TextDefault, TextDark, TextAlternative, TextInverse, TextHeader, TextDisabled,
        DragHandle, ProgressIndicator, ProgressBack, DrawMenuDefault, DrawMenuDisabled,
        ThumbBorder, ThumbSelectedBorder, NaviButtonHighlight, ResultStarBorder,
        TaskDone, TaskUncovered, TaskClosed, TaskHighlight, PanelGradientStart, PanelGradientEnd,
        DefaultBackground, AchievementIconBack, InputTextDefaultBack, MediaIconTitle, MediaIconDescription
    }

    /// <summary>The icons of buttons.</summary>
    public enum ButtonTypes
    {
        Forward, Backward, Bible, Bin, Bug, Chat, CheckMark, Clean, Close, CloseApp, Download, EditPen, Feedback,
        Flag, FlagSolid, Gift, Group, GroupV, Hint, Home, Heart, Info, Key, ListSearch, Lock, Lock2, Music,
        MusicStore, Notify, Paper, Pause, Play, Question, Ru, Rate, Replay, Rewind, RewindBack, Send, Settings,
        ShareAndroid, StoryStore, ShareiOS, SoundOff, SoundOn, Up, UserBoy, UserGirl, BibleHint, NoIcon, CustomIcon,
        Achievement, Plus, Asterisk, Google, ForwardBigBlu, About, Rules, Shop, Donate, Loop, LoopOne, Shuffle,
        Next, Prev, Stop, PlusBold, Minus, Reply, UpArrow, FontSize, Stat, Star, Voiceover, Zoom, Globe
    }

    public enum AchievementsIds
    {
        FirstHintUsed, PieceOfCake, Rookie, Pro, Expert, AlarmClock, Diamonds3000, Stars500, ReadBible, Painter,
        SectionIntro, SectionEaster, SectionChristmas, ShareApp, View3AnimCams, View10AnimCams, CrosswordMaster,
        AnotherSong, GoodMusicList, MusicLover, AnotherStory, GoodListener, StoryCollection,
        Level1Done, Level2Done, Level3Done, Level4Done, TwoInRow, ThreeInRow, WeekInRow, RepeatLesson, ImproveTask,
        Lock, Progress, Unknown
    }
}
