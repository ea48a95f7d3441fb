/*
 * Asks the closing question on a panel of the last slide. Yes leads through an optional gate to a
 * web page for the address; the address is put into a text for the platform's sharing, and then
 * the panel grows to show the contact address. From there on userWantAccept keeps the question
 * away, lets the close button show without the usual wait and lets a return to the app start
 * CheckEmail. Building, growing and placing share panelDim, so the header and the close button
 * must be placed again when it changes.
 */
namespace Quendrix;

/// <summary>The last slide: yes or later, the adult gate, the postal address, the e-mail, and the check that it has arrived.</summary>
public sealed partial class PaperScene
{
    const float SecondsUntilCloseOnPanel = 5, GatePosZ = -200, GrowthPerFrame = 20;
    const int ReceiptAttempts = 6;

    /// <summary>Stands for the contact address in the lesson's note.</summary>
    const string EmailMark = "%EMAIL%";

    Sprite? panel;
    Vec2 panelDim;
    SceneObject header4 = null!, question = null!;
    SceneObject? note;
    Sequence? receiptCheck;

    /// <summary>The e-mail was composed, or the gate or the form was left: the slide shows whom to write to.</summary>
    bool userWantAccept;

    /// <summary>
    /// Runs on entering and leaving the slide, and again once the panel has grown. Before
    /// userWantAccept is set the close button is switched off here, and OnFrame brings it back
    /// after 5 seconds. On leaving, it returns to the screen's corner, active but hidden, so that
    /// ShowCloseButtonLater can enlarge it.
    /// </summary>
    void Slide4SetState(bool isOn)
    {
        if (panel is null) BuildPanel();
        panel!.Object.Active = isOn;
        question.Active = isOn && !userWantAccept;
        note?.Active = isOn;
        backBtn.Object.Active = !isOn || userWantAccept;
        if (isOn) PlaceOnPanel();
        else Put(Hide(backBtn).Object, Object, CloseCorner);
        if (isOn) Announce("paperscene_slide5", !userWantAccept ? "SLIDE5" : IsChild ? "SLIDE5.2" : "SLIDE5.2B", userWantAccept ? 0.4f : 0.1f);
    }

    void BuildPanel()
    {
        panelDim = new Vec2(safeAspect > 0.55f ? 0.47f : 0.44f, 0.37f) * ScreenHeight;
        panel = TaskUtils.CreatePanel(slide[LastSlide], Vec3.Zero, panelDim, panelColor: QuendrixColors.BlackTransp);
        panel.Object.Name = "DialogPanel";
        panel.Alpha = 0.9f;   // The houses of the landscape don't show between the buttons.
        header4 = UTextCreate.CreateFitted(panel.Object, "noteHeadTxt", TextOf("HEAD5"), new(0.85f * panelDim.X, 0.12f * ScreenHeight),
            Vec3.Zero, 38, Yellow, FontStyle.Bold, minSize: 20).gameObj;
        question = new("YesOrLater", slide[LastSlide]);
        AddPanelButton("YesButton", question, -30, "YES", OnYes);
        AddPanelButton("LaterButton", question, -110, "LATER", () =>
        {
            Main.remindLaterPaperInvite = 1;
            Close("later");
        });
        response = "accepted";
    }

    void AddPanelButton(string name, SceneObject parent, float y, string key, Action press) =>
        AddButton(name, parent, new(0, y, ButtonPosZ), ButtonTypes.NoIcon, ButtonColors.Blue, press, new(300, 64), TextOf(key));

    void PlaceOnPanel()
    {
        header4.LocalPosition = new(0, panelDim.Y / 2 - 0.09f * ScreenHeight, -1);
        Put(backBtn.Object, panel!.Object, new(panelDim.X / 2 - 10, panelDim.Y / 2 - 10, ClosePosZ));
    }

    void OnYes()
    {
        if (changeSlides || Captcha.IsInstance) return;
        if (!Features.HasFlag("okToPaperCaptcha"))
        {
            OpenAddressPage();
            return;
        }
        var gate = Captcha.CreateCaptcha("Captcha", Object, new(0, 0, GatePosZ), new(0, -1.1f * ScreenHeight, GatePosZ),
            Localization.Translate("captcha_share_title"), Localization.Translate("captcha_share_note"), TextOf("CAP_BTN", "OK"));
        // Going back from the gate shows the contact address without composing an e-mail; a wrong
        // answer changes nothing here.
        gate.callbackBack = ShowWhomToWriteTo;
        gate.callbackOk = isRight =>
        {
            if (isRight) OpenAddressPage();
        };
    }

    void OpenAddressPage()
    {
        // The question hangs on the slide and not on the panel, so it has to be hidden as well.
        panel!.Object.Active = question.Active = false;
        float side = (safeAspect > 0.66f ? 16 : safeAspect > 0.53f ? 3 : 2) * padding / ScreenWidth / 2;
        var page = WebViewScreen.CreateInstance("AdressCheck", Object, new(side, 0.025f, 1.1f * side, 0.1f));
        page.SubscribeOnResponse(OnResponseFromWebView);
        page.SendJScommand(PageScript.Call("setLanguage", Settings.Language));
        voiceOverAudio.MuteAll(false);
    }

    /// <param name="postAddress">Empty when the page failed; no e-mail is composed then.</param>
    void OnResponseFromWebView(string postAddress)
    {
        WebViewScreen.DestroyInstance();
        if (postAddress != "") SendUsEmail(postAddress);
        ShowWhomToWriteTo();
    }

    void SendUsEmail(string postAddress)
    {
        // The lesson's own text is preferred, with the address on the same line. If it is empty,
        // the translated sentence stands above the address.
        string body = TextOf(IsChild ? "MAILBODY" : "MAILBODYB") is not "" and var opening
            ? $"{opening} {postAddress}"
            : $"{Localization.Translate(IsChild ? "IWantPaperLessonLess13" : "IWantPaperLessonMore13")}\n\n{postAddress}";
        // By the token the server tells which family's e-mail has arrived.
        if (Settings.BackendEmailToken is { Length: > 0 } token) body += $"\n\nQuenDrix\n{token}\n---------\n";
        PlatformAPIs.ShareFile(body, Localization.Translate("IWantPaperLessonSubject"), "", ContactEmail, ShareFileType.Text);
    }

    /// <summary>The panel grows, and then shows the note with the contact address.</summary>
    void ShowWhomToWriteTo()
    {
        (userWantAccept, question.Active, panel!.Object.Active) = (true, false, true);
        StartSequence(Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Seconds(1);
            // The step is per frame, not per second. At a screen height of 1280 the panel grows
            // from 473.6 to 993.6 in 26 frames, the first height that is not below 985.6.
            while (panelDim.Y < 0.77f * ScreenHeight)
            {
                panel.Size = panelDim = panelDim.WithY(panelDim.Y + GrowthPerFrame);
                // If the slide was left meanwhile, placing would pull the close button from the
                // screen's corner onto the hidden panel.
                if (panel.Object.Active) PlaceOnPanel();
                yield return Wait.Frame;
            }
            // Comes after the growth, because the accept button is placed by the panel's final
            // height. If the slide was left, Slide4SetState shows the note on the next visit.
            BuildNote();
            if (!panel.Object.Active) yield break;
            Slide4SetState(true);
            backBtn.Object.ScaleTo(1, ButtonSeconds);
        }
    }

    void BuildNote()
    {
        note = new("Note", slide[LastSlide]);
        string words = TextOf(IsChild ? "NOTE5" : "NOTE5B").Replace(EmailMark, ContactEmail);
        // Replace throws on an empty search text, so without a contact address the colouring is
        // left out.
        if (ContactEmail != "") words = words.Replace(ContactEmail, $"<b><color=#ffd403>{ContactEmail}</color></b>");
        UTextCreate.CreateFitted(note, "NoteText", words, new(0.83f * panelDim.X, 0.46f * ScreenHeight), new(0, -0.01f * ScreenHeight, -1), 32,
            Color.White).alignment = TextAlignment.MiddleLeft;
        AddPanelButton("AcceptButton", note, 6.7f * padding - panelDim.Y / 2, "ACCEPT", () => Close(response));
    }

    protected override void OnApplicationStateChange(bool isBackground, string flavor)
    {
        // Only a running check blocks a new one; one that has used up its attempts may start again
        // on the next return.
        if (!isBackground && userWantAccept && _loaded && receiptCheck is not { IsRunning: true }) receiptCheck = StartSequence(CheckEmail());
    }

    /// <summary>Asks the server whether the e-mail has arrived, less and less often, and thanks when it has.</summary>
    IEnumerator<Wait> CheckEmail()
    {
        for (int i = 0; i < ReceiptAttempts; i++)
        {
            // Each round has its own variable, so a late answer can't count for a later round. A
            // missing answer stays null and is treated like false.
            bool? wasReceived = null;
            Models.Account.Current.CheckEmailReceived(answer => wasReceived = answer);
            yield return Wait.Until(() => wasReceived is not null, 10);
            if (wasReceived == true)
            {
                DialogM.CreatePopup(Object, new(0.7f * TextWidth, 280), TextOf("GETREQUEST"), 5, _ => Close("requestReceived"));
                yield break;
            }
            // The pauses are 0.7, 1.05, 2.1, 3.85, 6.3 and 9.45 seconds, 23.45 in all, besides the
            // time spent waiting for answers.
            yield return Wait.Seconds((i * i + 2) * 0.35);
        }
    }
}
