#include "engine/scenes/XmlFile.h"

#include <gmock/gmock.h>

using engine::XmlFile;

TEST(XmlFile, TellsWhereATextIsBroken) {
    const XmlFile sheet("sheet", "<Atlas>\n <Group><SubTexture x=\"1\"/></Group>\n <SubTexture x=\"2\"/>\n</Atlas>");
    std::string places;
    for (const auto& found : sheet.Root().select_nodes("//SubTexture")) places += sheet.Place(found.node()) + " ";
    EXPECT_EQ(places, "sheet:2 sheet:3 ");
    EXPECT_THAT([] { XmlFile("sheet", "<Atlas>\n<SubTexture>\n</Atlas>"); },
                testing::ThrowsMessage<std::exception>(testing::HasSubstr("sheet:3: ")));
}
