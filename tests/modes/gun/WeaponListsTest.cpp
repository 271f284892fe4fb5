#include "content/profile/PlayerSaveData.h"
#include "engine/storage/Preferences.h"
#include "modes/gun/SelectGunController.h"
#include "modes/gun/WeaponSelect.h"
#include "tests/Game.h"

using namespace game;
using testing::IsEmpty;

namespace {

struct WeaponLists : testing::Test {
    template <class List>
    List& Open(const char* scene) {
        game.Open(scene);
        PrepareAdverts("Earn");
        game.Step(90);
        return *Scenes::Find<List>(Search::IncludeInactive);
    }

    Game game{{{"scenes/Guns.xml",
                R"(<scene><object name="Canvas"><Canvas/><object template="modes/gun/SelectGun"/></object></scene>)"},
               {"scenes/NoGuns.xml", R"(<scene><object name="Canvas"><Canvas/><object template="modes/gun/SelectGun">
                    <SelectGunController gunsConfig="NoGuns"/></object></object></scene>)"},
               {"NoGuns.xml", "<GunsConfig/>"},
               {"scenes/Weapons.xml", R"(<scene><object name="List" active="false">
                    <WeaponSelect listDefault="foam-bat" tParentIcon="Cells" gButtonUse="Use" gButtonUnlockAds="Advert" gButtonUnlockCoin="Buy"/>
                    <object name="Use"/><object name="Advert"/><object name="Buy"/>
                    <object name="Cells">
                        <object name="A"><WeaponSelectCell BGSelect="List" weaponModel="foam-bat" gLock="Lock" gSelect="Select" gInUse="Used"/>
                            <object name="foam-bat"/><object name="Lock"/><object name="Select"/><object name="Used"/></object>
                        <object name="B"><WeaponSelectCell BGSelect="List" weaponModel="pea-shooter" gLock="Lock" gSelect="Select" gInUse="Used"/>
                            <object name="pea-shooter"/><object name="Lock"/><object name="Select"/><object name="Used"/></object>
                    </object></object></scene>)"},
               {"scenes/NoWeapons.xml", R"(<scene><object name="List" active="false">
                    <WeaponSelect tParentIcon="Cells" gButtonUse="Cells" gButtonUnlockAds="Cells" gButtonUnlockCoin="Cells"/>
                    <object name="Cells"/></object></scene>)"}},
              World::Assets::OfTheGameButScenes};
};

TEST_F(WeaponLists, GunsGoRoundAndOneIsTakenForAnAdvert) {
    auto& list = Open<SelectGunController>("Guns");
    const auto shown = [&] {
        std::string names;
        for (const auto& gun : list.container->Children()) names += gun->IsActive() ? gun->name : "";
        return names;
    };
    list.Show();
    EXPECT_EQ(shown(), "gun-1");
    EXPECT_FALSE(list.btnSelectGun->IsActive());
    list.PrevGun();
    EXPECT_EQ(shown(), "gun-4");
    list.NextGun();
    EXPECT_EQ(shown(), "gun-1");
    list.NextGun();
    EXPECT_TRUE(list.btnSelectGun->IsActive());
    list.SelectGun();
    game.Step(600);
    EXPECT_EQ(PlayerSaveData::GetCurrentGunId(), "gun-2");
    EXPECT_FALSE(list.btnSelectGun->IsActive());
}

TEST_F(WeaponLists, AreQuietWithoutWeapons) {
    auto& guns = Open<SelectGunController>("NoGuns");
    guns.Show();
    guns.NextGun();
    guns.PrevGun();
    guns.SelectGun();
    auto& weapons = Open<WeaponSelect>("NoWeapons");
    weapons.Open();
    weapons.OnPreviewUse();
    weapons.OnPreviewUnlockWithAds();
    weapons.OnCellUnlock(nullptr, true);
    EXPECT_EQ(weapons.GetWeapon(), nullptr);
    EXPECT_THAT(game.problems, IsEmpty());
}

TEST_F(WeaponLists, AWeaponIsOpenedForAnAdvertAndUsedAtOnce) {
    auto& list = Open<WeaponSelect>("Weapons");
    list.Open();
    EXPECT_EQ(list.GetWeapon()->name, "foam-bat");
    auto& other = *Scenes::FindObject("List/Cells/B")->Get<WeaponSelectCell>();
    EXPECT_TRUE(other.isLock);
    other.OnClick();
    EXPECT_TRUE(list.gButtonUnlockAds->IsActive());
    EXPECT_FALSE(list.gButtonUse->IsActive());
    list.OnPreviewUnlockWithAds();
    game.Step(600);
    EXPECT_FALSE(other.isLock);
    EXPECT_TRUE(other.isInUse);
    EXPECT_EQ(Preferences::GetText("InUseWeapon", ""), "pea-shooter");
    EXPECT_EQ(other.GetDisplayName(), "pea shooter");
}

}  // namespace
