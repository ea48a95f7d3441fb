namespace Quendrix.Scenes;

/// <summary>
/// Asks who of a class uses the game: once the password of the class code, then the class, then a pupil. Choosing the teacher asks
/// for the password again. Once the password has been given, only the teacher can leave class mode, or any grown-up when the class is gone.
/// </summary>
public sealed partial class UsersScreen : MenuScreen
{
    enum Page { ClassPassword, TeacherPassword, Classes, Users }

    record struct ItemProp(int id, string name);

    const float ButtonHeight = 68;

    /// <summary>The text keys of each page: title, OK button, Cancel button.</summary>
    static readonly Dictionary<Page, (string Title, string Ok, string Cancel)> texts = new()
    {
        [Page.ClassPassword] = ("PassClassText", "OK", "Cancel"),
        [Page.TeacherPassword] = ("PassTeacherText", "OK", "Cancel"),
        [Page.Classes] = ("ClassSelectText", "Next", "ExitMenu"),
        [Page.Users] = ("UserSelectText", "OK", "Classes"),
    };

    /// <summary>Colours help children who can't read yet to find their row again.</summary>
    static readonly ButtonColors[] iconColors = [ButtonColors.Red, ButtonColors.Blue, ButtonColors.Green];

    static UsersScreen? instance;

    ButtonS_UI buttonOk = null!, buttonCancel = null!;
    ListS_UI? listItems;
    ItemProp[] shownItems = [];
    Page page;
    ItemProp? selected;
    Action<bool>? OnExit;
    bool isFinishing;

    public static bool IsInstance => instance;

    bool IsPasswordScreen => page is Page.ClassPassword or Page.TeacherPassword;

    /// <summary>Opens it in place of the home screen, which comes back afterwards.</summary>
    public static void Open(string userActCode)
    {
        HomeScene.HideScene(true);
        CreateInstance(userActCode).SubscribOnExit(_ =>
        {
            LoadHome(forceNotLoadSysScene: true);
            HomeScene.Instance.RefreshScene(isHidden: false, force: false);
        });
    }

    public static UsersScreen CreateInstance(string userActCode)
    {
        if (instance) instance.Object.Destroy();
        instance = new SceneObject("UserScreen", objectsTrf).Add<UsersScreen>();
        instance.InitScene(userActCode);
        return instance;
    }

    /// <param name="callback">Called when the screen closes, with true when a user is chosen.</param>
    public void SubscribOnExit(Action<bool> callback) => OnExit = callback;

    /// <summary>The back key can't get past the choice of a user.</summary>
    public override void GoBack()
    {
        if (isFinishing) return;
        if (IsPasswordScreen) OnClickCancelBtn();
        else if (User.IsTeacher || User.usersNamesDict.ContainsKey(User.UserID)) Exit();
    }

    void InitScene(string code)
    {
        User.SetUserActivCode(code);
        User.isUsersListExist(code);
        LessonResult.UploadForClass();
        SetShowGamesServicePrompt();
        if (!DownloadScript.IsCFNotReachable) Storage.apiHostIdx = 0;
        StopLoadingProcess();

        Build(code, ButtonTypes.NoIcon, extraTitleRoom: padding);
        float width = Math.Min(Size.X / 2 - 3 * padding, 21 * padding);
        buttonOk = AddBottomButton(1, ButtonColors.Blue).Named("ButtonOk", OnClickOkBtn);
        buttonCancel = AddBottomButton(-1, ButtonColors.Red).Named("ButtonCancel", OnClickCancelBtn);
        if (User.IsPasswordConfirmed) ShowList();
        else Show(Page.ClassPassword);

        ButtonS_UI AddBottomButton(int side, ButtonColors color) => ButtonS_UI.CreateButtonS(Object,
            new(side * (width + padding) / 2, naviBtnPosY + padding / 2, -4 * padding), ButtonTypes.NoIcon, new(width, ButtonHeight), color, " ",
            fontMaxSize: 34);
    }

    /// <summary>Shows the stored list at once, and the downloaded one when it arrives.</summary>
    void ShowList()
    {
        ShowFirstPage();
        User.TryDnldUsersList(User.ActivCode, () =>
        {
            if (!IsOpen() || IsPasswordScreen) return;
            bool staysOnPage = page == Page.Users ? User.classesData.ContainsKey(User.ClassId) : listItems!.Count > 0;
            if (!staysOnPage) ShowFirstPage();
            // The same list stays where a child has scrolled it, and takes the tap that is under way.
            else if (Items.SequenceEqual(shownItems)) EnableCancel();
            else Show(page, selected?.id);
        }, IsOpen);

        bool IsOpen() => this && !isFinishing;

        void ShowFirstPage() => Show(User.classesData.ContainsKey(User.ClassId) ? Page.Users : Page.Classes);
    }

    /// <param name="chosenId">The row to choose; the current class or user when null.</param>
    void Show(Page next, int? chosenId = null)
    {
        page = next;
        var (heading, ok, cancel) = texts[page];
        TitleStr = $"<size=40>{User.ActivCode}</size>\n{Localization.Translate(heading)}";
        (buttonOk.ButtonCaptionText, buttonCancel.ButtonCaptionText) = (Localization.Translate(ok), Localization.Translate(cancel));
        EnableCancel();
        Refill(fromTop: true);
        ClosePasswordPage();
        if (IsPasswordScreen) ShowPasswordScreen();
        else Choose(chosenId ?? (page == Page.Classes ? User.ClassId : User.UserID), scrollsThere: true);
    }

    void EnableCancel() =>
        buttonCancel.EnableButtonUI(page != Page.Classes || User.IsTeacher || User.classesData.Count == 0 || User.IsClassGone);

    ItemProp[] Items => page switch
    {
        Page.Classes => [.. Sorted(User.classesData.Values.Select(item => new ItemProp(item.id, item.name)))],
        Page.Users => [.. Sorted(User.usersNamesDict.Values.Select(item => new ItemProp(item.id, item.name))),
            new(User.TeacherId, Localization.Translate("Teacher"))],
        _ => [],
    };

    static IEnumerable<ItemProp> Sorted(IEnumerable<ItemProp> items) => items.OrderBy(item => item.name, StringComparer.CurrentCultureIgnoreCase);

    protected override void Fill()
    {
        if (IsPasswordScreen) FillPasswordPage();
        else FillList();
    }

    void FillList()
    {
        listItems = ListS_UI.CreateListS(new(RowWidth, 0), page == Page.Classes ? ListS_UI.Flag.TextCenterAlign : ListS_UI.Flag.ShowIcons,
            OnClickListItem, OnDblClickListItem);
        shownItems = Items;
        foreach (var (i, item) in shownItems.Index())
            listItems.AddItem(ScoreString.Text(item.id), item.name).Icon?.Color =
                ColorUtils.buttonColors[item.id == User.TeacherId ? ButtonColors.Brown : iconColors[i % iconColors.Length]];
        listItems.Object.SetParent(Rows, keepWorld: false);
        listItems.Object.LocalPosition = NextRow(listItems.ContentHeight) + new Vec3(0, listItems.ContentHeight / 2, 0);
    }

    void Choose(int id, bool scrollsThere)
    {
        int index = Array.FindIndex(Items, item => item.id == id);
        selected = index < 0 ? null : Items[index];
        foreach (var (i, row) in listItems!.List.Index()) row.Highlight = i == index;
        buttonOk.EnableButtonUI(index >= 0);
        if (index < 0 || !scrollsThere) return;
        viewHeight = scrollViewSize.Y;
        ScroolToPos(listItems.List[index].Obj.LocalPosition.Y);
    }

    void OnClickListItem(string id)
    {
        if (!isFinishing && ScoreString.Parse(id, out int number)) Choose(number, scrollsThere: false);
    }

    void OnDblClickListItem(string id)
    {
        OnClickListItem(id);
        OnClickOkBtn();
    }

    void OnClickOkBtn()
    {
        if (isFinishing) return;
        if (IsPasswordScreen) SendPassword();
        else if (selected is not { } row) return;
        else if (page == Page.Classes)
        {
            User.SetClassName(row.name, row.id);
            Show(Page.Users);
        }
        else if (row.id == User.TeacherId && !User.IsTeacher) Show(Page.TeacherPassword);
        else SelectUserAndExit(row);
    }

    void OnClickCancelBtn()
    {
        if (page == Page.TeacherPassword) Show(Page.Users);
        else if (page == Page.Users) Show(Page.Classes);
        // A code without its password would leave the home screen without lessons.
        else if (page == Page.ClassPassword) ClearMode();
        else if (User.IsTeacher) AskToLeave();
        else Captcha.AskBefore(AskToLeave);

        void AskToLeave() => DialogM.AskYesOrNo(Localization.Translate("leavingClassModeTitle"),
            Localization.Translate("leavingClassModeDescription"), ClearMode);
    }

    void SelectUserAndExit(ItemProp user)
    {
        isFinishing = true;
        buttonOk.EnableButtonUI(false);
        buttonCancel.EnableButtonUI(false);
        Settings.SetFlag(Settings.TeacherMode, user.id == User.TeacherId);
        User.SetUserNameAndId(user.name, user.id);
        Settings.LevelOfDifficulty = User.GetLevels()[0];
        ApplyUser();
        if (User.IsDnldValid) StartSequence(LetIn(user.id));
        else Exit();
    }

    /// <summary>The results go on arriving and being sent when the child is in.</summary>
    IEnumerator<Wait> LetIn(int pupil)
    {
        ShowWaitingIndicator();
        LessonResult.TryDnldAllResult(doUpload: true, pupil, Exit);
        yield return Wait.Seconds(User.LongestWait);
        Exit();
    }

    /// <summary>Leaves class mode.</summary>
    void ClearMode()
    {
        if (User.IsTeacher) Settings.SetFlag(Settings.TeacherMode, false);
        User.SetUserActivCode("");
        Settings.PartnerSplash = "";
        ApplyUser();
        Exit();
    }

    static void ApplyUser()
    {
        Utils.CloudAuthUtils.SignOutUnlessUsedBy(User.GetIdentifier());
        InitMode();
        IsLessonLockedMode = User.IsClassUser ? User.IsDnldValid : AppConfig.isAdventureMode;
        mainScript.Object.Get<GamesServiceScript>()!.ChangeUser();
        Scores.RefreshScoreForUsers();
        DifficultySelector.Instance?.SetAvailableLevels(User.GetLevels());
        HomeScene.RefreshIconsUponLevelChanged();
        ResultMails.SendWaiting();
    }

    void Exit()
    {
        if (!this) return;
        Object.Destroy();
        HideWaitingIndicator();
        OnExit?.Invoke(!User.IsCanceled);
    }
}
