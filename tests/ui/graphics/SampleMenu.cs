using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>A made-up menu with everything that menus are built of, on a sheet of 2160 × 1080.</summary>
static class SampleMenu
{
    static readonly Dictionary<string, string[]> translations = new()
    {
        ["Train"] = ["تدريب", "训练", "ฝึก"], ["Back"] = ["رجوع", "返回", "กลับ"],
        ["Rest"] = ["ساكن", "常态", "ปกติ"], ["Hover"] = ["إشارة", "悬停", "ชี้"],
        ["Pressed"] = ["مضغوط", "按下", "กด"], ["Focus"] = ["محدّد", "焦点", "เลือก"],
        ["Closed"] = ["مغلق", "关闭", "ปิด"], ["Music"] = ["موسيقى", "音乐", "เพลง"],
        ["Shake"] = ["اهتزاز", "震动", "สั่น"], ["From Hvitnes"] = ["من هفيتنس", "来自赫维特内斯", "จากฮวิตเนส"], ["2 h"] = ["2 س", "2小时", "2 ชม."],
        ["Hold 3 isles"] = ["احمِ 3 جزر", "守住3座岛", "ยึด 3 เกาะ"],
        ["Leave Skarholm?"] = ["هل تغادر سكارهولم؟", "离开斯卡霍尔姆？", "ออกจากสการ์โฮล์ม?"],
        ["Stay"] = ["ابقَ", "留下", "อยู่ต่อ"], ["Leave"] = ["غادر", "离开", "ออก"],
        ["Throws a line down"] = ["يطرح صفًا أرضًا", "击倒一整排敌人", "ล้มศัตรูทั้งแถว"],
        ["Skin"] = ["البشرة", "皮肤", "ผิว"], ["Hair"] = ["الشعر", "头发", "ผม"],
        ["Beard"] = ["اللحية", "胡须", "เครา"], ["Helmet"] = ["الخوذة", "头盔", "หมวก"],
        ["Cloak"] = ["العباءة", "斗篷", "ผ้าคลุม"], ["Banner"] = ["الراية", "旗帜", "ธง"],
        ["Volley"] = ["وابل", "齐射", "ห่าธนู"], ["Charge"] = ["هجوم", "冲锋", "บุก"],
        ["Plunge"] = ["انقضاض", "坠击", "กระโจน"], ["Fire pot"] = ["جرّة نار", "火罐", "หม้อไฟ"],
        ["Quake"] = ["زلزال", "震地", "ธรณีไหว"], ["Rally"] = ["نفير", "集结", "รวมพล"],
        ["Coin"] = ["عملة", "金币", "เหรียญ"], ["Gem"] = ["جوهرة", "宝石", "อัญมณี"],
        ["Bread"] = ["خبز", "面包", "ขนมปัง"], ["Rune"] = ["رون", "符文", "รูน"],
        ["Harvest"] = ["حصاد", "收成", "เก็บเกี่ยว"], ["Morale"] = ["معنويات", "士气", "ขวัญ"],
        ["Name your ship"] = ["سمِّ سفينتك", "为你的船命名", "ตั้งชื่อเรือของคุณ"],
    };

    static readonly string[] languages = ["ar", "zh", "th"];

    /// <summary>A rectangle measured from the upper left corner of the sheet or panel.</summary>
    static RectTransform At(float x, float y, float width, float height) =>
        new()
        {
            AnchorMin = new(0, 1), AnchorMax = new(0, 1),
            AnchoredPosition = new(x + width / 2, -y - height / 2), SizeDelta = new(width, height),
        };

    static SceneObject In(this SceneObject control, ControlState state)
    {
        control.Get<Look>()!.state = state;
        return control;
    }

    public static SceneObject Build(string language = "en")
    {
        var at = Array.IndexOf(languages, language);
        Words Say(string english) => Words.Plain(at < 0 || !translations.TryGetValue(english, out var said) ? english : said[at]);
        SceneObject Label(string words, float x, float y) =>
            new(words, At(x - 90, y, 180, 48)) { Lettering.Plain(Say(words), 30, Palette.softInk, TextAlignment.MiddleCentre) };

        var sheet = new SceneObject("Sheet", new RectTransform
        {
            AnchorMin = new(0.5f, 1), AnchorMax = new(0.5f, 1), Pivot = new(0.5f, 1), SizeDelta = new(2160, 1080),
        });

        ControlState[] states = [ControlState.Rest, ControlState.Hover, ControlState.Pressed, ControlState.Focus, ControlState.Closed];
        for (var i = 0; i < states.Length; i++)
        {
            var x = 68 + 204 * i;
            sheet.Add(Controls.Button("Train", At(x, 62, 176, 88), Say("Train"), leads: true).In(states[i]));
            sheet.Add(Controls.Button("Back", At(x, 184, 176, 88), Say("Back")).In(states[i]));
            sheet.Add(Controls.Disc("Shop", At(x + 36, 302, 104, 104), "shop").In(states[i]));
            sheet.Add(Label(states[i].ToString(), x + 88, 418));
        }

        sheet.Add(new SceneObject("Settings", At(64, 500, 484, 250))
        {
            Panels.Sheet(),
            new SceneObject("Music", At(40, 44, 140, 60)) { Lettering.Plain(Say("Music")) },
            Controls.Slider("Volume", At(190, 44, 251, 60), 0.66f, parts: 8),
            new SceneObject("Shake", At(40, 146, 140, 60)) { Lettering.Plain(Say("Shake")) },
            Controls.Switch("On", At(190, 145, 116, 62), isOn: true),
            Controls.Switch("Off", At(324, 145, 116, 62), isOn: false),
        });
        sheet.Add(new SceneObject("Letters", At(580, 500, 484, 250))
        {
            Panels.Sheet(isNeat: false),
            new SceneObject("Rows", new RectTransform().Fill(12))
            {
                new ColumnLayout { StretchesWidth = true, Spacing = 2 },
                Controls.Row("Letter", 112, "mail", Say("From Hvitnes"), Say("2 h")).In(ControlState.Chosen),
                Controls.Row("Task", 112, "tally", Say("Hold 3 isles"), Words.Plain("2/3")),
            },
            Marks.News(At(75, 27, 30, 30)),
        });

        sheet.Add(new SceneObject("Question", At(64, 784, 484, 236))
        {
            Panels.Sheet(),
            new SceneObject("Words", Place.AcrossTop(40, 40, 64)) { Lettering.Name(Say("Leave Skarholm?"), 43) },
            Controls.Button("Stay", Place.AtBottom(36, 34, 196, 88), Say("Stay"), leads: true),
            Controls.Button("Leave", Place.AtBottomRight(36, 34, 196, 88), Say("Leave")),
        });
        sheet.Add(Panels.Tooltip(RectTransform.At(new(0, 1), new(0, 74), new(580, -784)),
            Lettering.Plain(Say("Throws a line down"), 38), tipAt: 76));
        sheet.Add(Marks.News(At(996, 793, 54, 54), 2));
        sheet.Add(Marks.News(At(1054, 803, 34, 34)));
        sheet.Add(Controls.Purse("Coins", At(577, 894, 253, 80), "coin", out var coins));
        coins.words = Words.Plain("1,240");
        sheet.Add(Marks.Stars(At(853, 902, 186, 64), won: 0b11));
        sheet.Add(Marks.Bar(At(579.5f, 991.5f, 465, 31), 0.7f, parts: 10));

        Likeness[] people = [Portraits.eira, Portraits.torvald, Portraits.sunniva, Portraits.aske, Portraits.brand, Portraits.idunn];
        var skin = new Likeness(Palette.rosySkin, "head-broad", "mood-stern");
        var haired = skin with { hair = Palette.redHair, cut = "hair-short" };
        var bearded = haired with { beard = "beard-full" };
        var helmed = bearded with { helmet = "helmet-mask" };
        var cloaked = helmed with { cloak = Palette.iron, cloakCut = "cloak", hasFur = true };
        Likeness[] steps = [skin, haired, bearded, helmed, cloaked, cloaked with { cloth = Cloth.madder }];
        string[] stepNames = ["Skin", "Hair", "Beard", "Helmet", "Cloak", "Banner"];
        string[] abilities = ["volley", "charge", "plunge", "firepot", "quake", "horn"],
            abilityNames = ["Volley", "Charge", "Plunge", "Fire pot", "Quake", "Rally"];
        string[] goods = ["coin", "gem", "loaf", "rune", "sheaf", "morale"],
            goodNames = ["Coin", "Gem", "Bread", "Rune", "Harvest", "Morale"];
        for (var i = 0; i < 6; i++)
        {
            var x = 1234 + 164 * i;
            sheet.Add(Portrait.Disc(At(x - 70, 62, 140, 140), people[i]));
            sheet.Add(new SceneObject(stepNames[i] + " tile", At(x - 68, 236, 136, 136))
            {
                new RoundedBox { Radius = 24, Colour = Palette.paper },
                new SceneObject("Picture", new RectTransform().Fill()) { new Portrait { likeness = steps[i], radius = 24 } },
            });
            if (i > 0) sheet.Add(Marks.Mark(At(x - 92, 294, 20, 20), "plus", Palette.softInk));
            sheet.Add(Label(stepNames[i], x, 374));
            sheet.Add(Banner.Hanging(At(x - 52, 452, 104, 138), people[i].cloth));
            sheet.Add(Controls.Ability(abilityNames[i], At(x - 64, 628, 128, 128), "ability-" + abilities[i], Say(abilityNames[i])));
            sheet.Add(Label(abilityNames[i], x, 766));
            sheet.Add(Marks.Icon(At(x - 52, 854, 104, 104), goods[i]));
            sheet.Add(Label(goodNames[i], x, 970));
        }

        sheet.Add(More(Say));
        return language == "ar" ? Mirror.TurnOver(sheet) : sheet;
    }

    /// <summary>The part of the menu that a screen of 16:9 has room for below the sheet.</summary>
    static SceneObject More(Func<string, Words> say)
    {
        var used = Controls.Ability("Used", At(1256, 1098, 98, 98), "ability-horn", say("Rally")).In(ControlState.CoolingDown);
        used.Get<ControlLook>()!.ShowWait(8, 13);
        var pots = Controls.Ability("Pots", At(1420, 1098, 98, 98), "ability-firepot", say("Fire pot"));
        pots.Child("Face")!.Add(Marks.Counter(RectTransform.At(new(1, 0), new(54), new(10, -6)), 2));
        return new("More", new RectTransform().Fill())
        {
            Controls.Field("Ship", At(68, 1092, 440, 88), say("Name your ship")),
            new SceneObject("Tasks", At(580, 1072, 420, 124))
            {
                Panels.Sheet(isNeat: false),
                Panels.ScrollList(new RectTransform().Fill(8),
                    [.. Enumerable.Range(1, 8)
                        .Select(i => Controls.Row("Task " + i, 72, "sword", say("Hold 3 isles"), Words.Plain($"{i}/9")))]),
            },
            Controls.Ability("Armed", At(1066, 1098, 98, 98), "ability-horn", say("Rally")).In(ControlState.Chosen),
            used, pots,
            Panels.Divider(At(1560, 1096, 2.5f, 100)),
            Marks.Icon(At(1574, 1094, 100, 100), "star-large"),
            Marks.Icon(At(1674, 1094, 100, 100), "star-large-lost"),
            Controls.Person("Eira", At(1824, 1098, 98, 98), Portraits.eira).In(ControlState.Chosen),
            new SceneObject("Reward", At(1954, 1098, 98, 98))
            {
                Panels.Cell(), Marks.Icon(new RectTransform { SizeDelta = new(70) }, "gem"),
            },
            new SceneObject("Plaque", At(2068, 1116, 76, 64))
            {
                Panels.Plaque(),
                new SceneObject("Amount", new RectTransform().Fill(8)) { Lettering.Name(Words.Plain("38"), Lettering.figure) },
            },
        };
    }

    /// <summary>Opens the sample menu over the running game.</summary>
    public static SceneObject Open(string language = "en")
    {
        var sheet = Build(language);
        sheet.Child("More")!.Active = Screen.Height * 16 >= Screen.Width * 9;
        Scenes.Create("Menu").Add(new SceneObject("Menu", new RectTransform())
        {
            new Canvas(), new CanvasScaler(),
            new SceneObject("Sea", new RectTransform().Fill()) { new RawImage { Colour = Colour.Hex("c9d2c7") } },
            sheet,
        });
        return sheet;
    }
}
